/*
 * Draws the user's own menu as a drawer over the page, with a dimmed layer beside it. The store's
 * `profileMenuOpen` says whether it should be open, while `pull.entry` says how far it is in, from
 * 0 to 1, and is shared with the screen edge that a finger pulls from. Every way of closing only
 * sets the store's flag; the drawer then slides out and is unmounted after that slide has ended.
 * Its content is therefore made anew, and its extras loaded again, when it opens after having left
 * completely.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { memo, useEffect, useRef, useState } from 'react';
import { Animated, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ChargeCard } from '@/content/sticker/ChargeCard';
import { AvatarHeaderBanner } from '@/content/user/AvatarHeaderBanner';
import { showInviteFriendSheet } from '@/content/user/showInviteFriendSheet';
import { UserCounts } from '@/content/user/UserCounts';
import { UsernameButton } from '@/content/user/UsernameButton';
import { trackEvent } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { openUserProfile } from '@/pages/profiles';
import { OwnUserSummary } from '@/services/shell/OwnUserSummary';
import type { ShellStore } from '@/services/shell/ShellStore';
import { ThemeService } from '@/services/ThemeService';
import { AppButton } from '@/ui/button/AppButton';
import { useScreenSize } from '@/ui/layout/screenSize';
import { ShortcutGrid } from '@/ui/lists/ShortcutGrid';
import { useReducedMotion } from '@/ui/motion/motion';
import { useDragAway } from '@/ui/motion/useDragAway';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useWhenBackOnline } from '@/ui/states/useWhenBackOnline';
import { AppText } from '@/ui/text/AppText';
import { AppThemed, usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { useHeldFocus, type ViewElement } from '../heldFocus';
import { type MenuPull, menuWidth } from './MenuEdge';
import { useOwnShortcuts } from './useOwnShortcuts';

interface OwnMenuProps {
  store: ShellStore;
  pull: MenuPull;
}

/** Comes in from the left over the main page; a tap beside it, or Back, sends it away. */
export function OwnMenu({ store, pull }: OwnMenuProps) {
  const isOpen = useRefValue(store.profileMenuOpen);
  // Outlasts `isOpen`: it stays true through the slide out, until the drawer calls `draw(false)`.
  const [isDrawn, draw] = useState(isOpen);
  // Set while rendering, so React renders again before it commits and the drawer is there with the
  // first open frame. The check of `isDrawn` keeps this from looping.
  if (isOpen && !isDrawn) draw(true);
  return isDrawn && <Drawer {...{ store, pull, isOpen, draw }} />;
}

interface DrawerProps extends OwnMenuProps {
  isOpen: boolean;
  /** Told false once it has left. */
  draw: (isDrawn: boolean) => void;
}

function Drawer({ store, pull, isOpen, draw }: DrawerProps) {
  // This is the user's own Ref, or nothing without a user. As long as it is the same Ref, the memo
  // on `Content` holds, and opening or closing doesn't draw the content again.
  const user = useReactive(() => currentUserRef.value);
  const { entry } = pull;
  // A menu opened by a tap slides from 0 to 1 here. One that a finger pulls is held before the
  // store's flag is set, so it is left alone, and letting go starts the slide. If it is let go at
  // 0.3 and closes, it slides from 0.3 to 0. `isHeld` is only peeked at, as a change of it must
  // not run this effect again.
  useEffect(() => {
    if (!isOpen) pull.slideTo(0, () => draw(false));
    else if (!pull.isHeld.peek()) pull.slideTo(1);
  }, [isOpen, pull, draw]);
  const box = useRef<ViewElement>(null);
  // The focus moves in only after the finger has let go and the menu stays open.
  useHeldFocus(box, !useRefValue(pull.isHeld) && isOpen);
  const width = menuWidth(useScreenSize().width);
  // For a width of 304, an entry of 0 puts the drawer at -304, just out of sight, 0.5 at -152 and
  // 1 at its place.
  const slide = entry.interpolate({ inputRange: [0, 1], outputRange: [-width, 0] });
  const close = () => store.profileMenuOpen.set(false);
  // Dragging the open menu away moves an offset of its own and leaves `entry` at 1. The two are
  // added up in the transform below.
  const drag = useDragAway({ axis: 'x', towards: -1, size: width, onAway: close });
  useEffect(() => {
    // It may be opened again before it has gone.
    if (isOpen) drag.offset.setValue(0);
  }, [isOpen, drag.offset]);
  const follow = { translateX: drag.offset };
  // Lets the dimming fade with the drag: at an offset of -152 out of 304 this is 0.5, and
  // multiplied by an entry of 1 it leaves half of the dimming.
  const pushed = drag.offset.interpolate({ inputRange: [-width, 0], outputRange: [0, 1] });
  // With reduced motion the drawer fades in at its place instead of sliding, but it still follows
  // a finger that drags it.
  const motion = useReducedMotion()
    ? { opacity: entry, transform: [follow] }
    : { transform: [{ translateX: slide }, follow] };
  return (
    <AppThemed>
      <View
        role="dialog"
        aria-modal
        accessibilityViewIsModal={isOpen}
        onAccessibilityEscape={close}
        aria-label="Your menu"
        aria-hidden={!isOpen}
        {...drag.handlers}
        style={[StyleSheet.absoluteFill, !isOpen && styles.leaving]}
      >
        <Animated.View
          style={[
            StyleSheet.absoluteFill,
            styles.dimming,
            { opacity: Animated.multiply(entry, pushed) },
          ]}
        >
          <Tappable
            aria-label="Close menu"
            pressColor="none"
            onPress={close}
            style={StyleSheet.absoluteFill}
          />
        </Animated.View>
        <Animated.View ref={box} style={[styles.drawer, { width }, motion]}>
          {user ? <Content user={user} /> : <AppText>You are not logged in.</AppText>}
        </Animated.View>
      </View>
    </AppThemed>
  );
}

/** Drawn once, and not again as it leaves. */
const Content = memo(({ user }: { user: Ref<User> }) => {
  // Kept in state, so that a later load fills the same object that the shortcuts are reading from.
  const [summary] = useState(() => new OwnUserSummary());
  const insets = useSafeAreaInsets();
  const { background } = usePalette();
  // Read reactively, since the memo would otherwise keep an old name: the Ref stays the same when
  // the user in it changes.
  const displayName = useReactive(() => user.value.displayName);
  // The braces matter: without them the promise would be returned to the effect, which takes only
  // a cleanup function.
  const load = () => {
    // A failure was logged, and leaves the menu without its extras.
    summary.load(user.peek().id).catch(() => {});
  };
  // `load` is a new function on each render and so is no dependency; `summary` and `user` are all
  // it reads.
  useEffect(load, [summary, user]);
  useWhenBackOnline(load);
  const openProfile = () => {
    trackEvent('user_shortcut_grid_tap', { to: 'profile-avatar' });
    void openUserProfile({ user, allowSelf: true });
  };
  return (
    <View style={[styles.menu, { backgroundColor: background }]}>
      <View style={[styles.brightness, { top: insets.top + space.sm }]}>
        <BrightnessButton />
      </View>
      <ScrollView contentContainerStyle={styles.content}>
        <AvatarHeaderBanner user={user} avatarSize={72} onAvatarPress={openProfile}>
          <LinearGradient
            colors={['rgba(0, 0, 0, 0.6)', 'transparent']}
            style={[styles.barShade, { height: 1.5 * insets.top }]}
          />
        </AvatarHeaderBanner>
        <View style={styles.names}>
          <AppText variant="titleLarge" align="center" numberOfLines={2}>
            {displayName}
          </AppText>
          <UsernameButton user={user} />
        </View>
        <UserCounts user={user} />
        <View style={styles.shortcuts}>
          <ChargeCard />
        </View>
        <OwnShortcuts user={user} summary={summary} />
      </ScrollView>
      <View style={[styles.foot, { paddingBottom: insets.bottom + space.md }]}>
        <AppButton
          label="Invite a friend"
          variant="solid"
          primary
          block
          onPress={() => void showInviteFriendSheet()}
        />
      </View>
    </View>
  );
});

/**
 * A component of its own, so that counts and badges that change redraw the grid and not the whole
 * menu.
 */
function OwnShortcuts({ user, summary }: { user: Ref<User>; summary: OwnUserSummary }) {
  const shortcuts = useOwnShortcuts(user, summary);
  return (
    <View style={styles.shortcuts}>
      <ShortcutGrid shortcuts={shortcuts} />
    </View>
  );
}

function BrightnessButton() {
  // The label names the mode that a press leads to, not the present one: in the dark it says
  // "Light mode".
  const dark = useRefValue(ThemeService.instance.brightness) === 'dark';
  return (
    <AppButton
      icon="light-bulb"
      iconSize={20}
      overlay
      accessibilityLabel={dark ? 'Light mode' : 'Dark mode'}
      onPress={() => void ThemeService.instance.setThemeMode(dark ? 'light' : 'dark')}
    />
  );
}

/**
 * The layer covers the whole screen, so while it is leaving it lets touches through to the page,
 * which can be used before the slide has ended.
 */
const styles = StyleSheet.create({
  leaving: { pointerEvents: 'none' },
  dimming: { backgroundColor: 'rgba(0, 0, 0, 0.54)' },
  drawer: { position: 'absolute', top: 0, bottom: 0, left: 0 },
  menu: { flex: 1 },
  content: { gap: space.md, paddingBottom: space.xl },
  // The system's bar has light icons here, and the picture may be light or missing.
  barShade: { position: 'absolute', top: 0, left: 0, right: 0 },
  /** The first to be reached with Tab, though it lies over the rest. */
  brightness: { position: 'absolute', right: space.sm, zIndex: 1 },
  names: { paddingHorizontal: space.md, gap: space.xxs },
  shortcuts: { paddingHorizontal: space.md },
  foot: { paddingHorizontal: space.md, paddingTop: space.md },
});
