/*
 * Draws the main bar, four tabs with the post button in their middle, and lets toasts rise from
 * the bell. The items hold no selection of their own: a press goes to the store, and the store's
 * selected tab decides how each item looks. The dots follow the account's reactive values. One
 * `NotificationToasts` lives as long as the bar and has to be told whether the bar is in view,
 * since other pages can lie over it.
 */
import { useEffect, useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { openPostEditorPage } from '@/pages/posts';
import { rootNavigator } from '@/routes/RouteNavigator';
import { rootRoute } from '@/routes/startRoutes';
import { AccountService } from '@/services/account/AccountService';
import type { AppScreenTab, ShellStore } from '@/services/shell/ShellStore';
import { usePageFoot } from '@/ui/growl/pageFoot';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { TightTexts } from '@/ui/text/textGrowth';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { elevation4Shadows } from '@/ui/theme/shadows';
import { radius } from '@/ui/theme/spacing';
import { ToastLayer } from '@/ui/toast/ToastLayer';
import { Tappable } from '@/ui/touch/Tappable';
import { NotificationToasts } from './NotificationToasts';

/**
 * Made up of 4 of padding and the 48 of an item. The inset at the bottom comes on top: with an
 * inset of 34 the bar is 86 high, and its items keep to the upper 52.
 */
const BAR_HEIGHT = 52;
const ICON_SIZE = 22;

export function NavigationBar({ store }: { store: ShellStore }) {
  const { bottom } = useSafeAreaInsets();
  const { brightness, background } = usePalette();
  const foot = usePageFoot();
  const [toasts] = useState(() => new NotificationToasts());
  // `listen` returns its own ending, which serves as the effect's cleanup: unmounting cancels the
  // subscription and a pending timer.
  useEffect(() => toasts.listen(), [toasts]);
  // False while another route is the current one. News is then only counted, and shown after the
  // bar is back.
  const inView = useReactive(() => rootNavigator.current?.name === rootRoute.name);
  useEffect(() => toasts.setVisible(inView), [toasts, inView]);
  const account = AccountService.instance;
  // Each entry comes down to a yes or no, so an activity count of 7 looks the same as 1. The bell
  // has one dot for three sources and keeps it until all three are clear.
  const badges = useReactive(() => ({
    home: account.activityCount.value >= 1,
    chat: account.hasUnreadChats.value,
    notifications:
      account.hasFriendRequests.value ||
      account.hasCollaborationRequests.value ||
      account.hasUnreadNotifications.value,
  }));
  const tab = { store };
  return (
    <View
      {...foot}
      role="navigation"
      aria-label="Main"
      style={[
        styles.bar,
        {
          height: BAR_HEIGHT + bottom,
          paddingBottom: bottom,
          backgroundColor: brightness === 'dark' ? '#000000' : background,
        },
      ]}
    >
      <TabItem {...tab} tab="home" label="Home" icon="home" badge={badges.home} />
      <TabItem {...tab} tab="discover" label="Discover" icon="compass" />
      <BottomBarItem label="Post" icon="add-box" onPress={() => void openPostEditorPage()} />
      <TabItem {...tab} tab="chat" label="Friends" icon="friends" badge={badges.chat} />
      <ToastLayer stack={toasts.stack}>
        <TabItem
          {...tab}
          tab="notifications"
          label="Notifications"
          icon="bell-filled"
          badge={badges.notifications}
        />
      </ToastLayer>
    </View>
  );
}

/** Browsers have a word of their own for the open one of several pages. */
const openTab = Platform.OS === 'web' ? { 'aria-current': 'page' } : { 'aria-selected': true };

interface BottomBarItemProps {
  label: string;
  icon: IconName;
  badge?: boolean;
  /** Null for what is no tab. */
  selected?: boolean | null;
  onPress: () => void;
}

/**
 * Passes `selected` as true or false, which sets a tab apart from the post button, where it stays
 * null.
 */
function TabItem({
  store,
  tab,
  ...look
}: Omit<BottomBarItemProps, 'onPress'> & { store: ShellStore; tab: AppScreenTab }) {
  // Compared inside the reactive read, so a change from home to chat alters the result for those
  // two items and for no other.
  const selected = useReactive(() => store.selectedTab.value === tab);
  // Also called for the tab that is open already; what that does is up to the store.
  return <BottomBarItem {...look} selected={selected} onPress={() => store.selectTab(tab)} />;
}

/**
 * `selected` has three cases: true is bold and marked as open for screen readers, false is dimmed,
 * and null is neither, as a button that opens a page is never the open tab.
 */
function BottomBarItem({
  label,
  icon,
  badge = false,
  selected = null,
  onPress,
}: BottomBarItemProps) {
  const { notice } = usePalette();
  return (
    <Tappable
      {...(selected && openTab)}
      aria-label={badge ? `${label}, something new` : label}
      onPress={onPress}
      pressColor="none"
      style={[styles.item, selected === false && styles.quiet]}
    >
      <AppIcon name={icon} size={ICON_SIZE} />
      <TightTexts>
        <AppText size={9} weight={selected ? 800 : 700} numberOfLines={1}>
          {label}
        </AppText>
      </TightTexts>
      {badge && <View style={[styles.dot, { backgroundColor: notice }]} />}
    </Tappable>
  );
}

/**
 * Five items of 68 take 340, so on a screen 320 wide each shrinks to 64. In a full item the dot
 * spans 40 to 48 from the left and so overlaps the right edge of the icon, which spans 23 to 45.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    justifyContent: 'space-evenly',
    paddingTop: 4,
    boxShadow: elevation4Shadows,
  },
  item: {
    width: 68,
    // Five of them are wider than the smallest phones.
    maxWidth: '100%',
    flexShrink: 1,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
  },
  quiet: { opacity: 0.7 },
  dot: {
    position: 'absolute',
    top: 6,
    right: 20,
    width: 8,
    height: 8,
    borderRadius: radius.pill,
  },
});
