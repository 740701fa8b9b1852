import { type ComponentType, useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import type { ErrorController } from '@/core/errors';
import { TabInViewContext } from '@/routes/back';
import { type AppScreenTab, appScreenTabs, type ShellStore } from '@/services/shell/ShellStore';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import { fetchedView } from '@/ui/states/fetchedView';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { UnbuiltScreen } from '../UnbuiltScreen';

const unbuilt = (name: string) => () => <UnbuiltScreen name={name} />;

const fetchHome = () => import('@/screens/feed/HomeFeedScreen').then((m) => m.HomeFeedScreen);
// Everyone begins there, so its code comes along with the shell's; the view tells if that failed.
fetchHome().catch(() => {});

/** As dark as the feed that is about to stand there. */
const feedGround = (controller: ErrorController) => (
  <LoadStateBuilder
    controller={controller}
    asPage={false}
    builder={() => <View style={styles.feed} />}
  />
);

/** The code of other tabs is fetched when they are first shown. */
const tabScreens: Record<AppScreenTab, ComponentType> = {
  home: fetchedView('home', fetchHome, feedGround),
  discover: unbuilt('discover'),
  chat: fetchedView('chat', () =>
    import('@/screens/chat/list/ChatListScreen').then((m) => m.ChatListScreen),
  ),
  notifications: fetchedView('notifications', () =>
    import('@/screens/notifications/NotificationsScreen').then((m) => m.NotificationsScreen),
  ),
};

/** Videos and pictures fill the home tab, so it is dark under every theme. */
export const brightnessOfTab = (tab: AppScreenTab) => (tab === 'home' ? 'dark' : undefined);

/** The tabs that have been opened. Those out of view stay as they are, with their scroll positions. */
export function MainTabs({ store }: { store: ShellStore }) {
  const shown = useRefValue(store.selectedTab);
  const [opened, setOpened] = useState([shown]);
  if (!opened.includes(shown)) setOpened([...opened, shown]);
  return appScreenTabs
    .filter((tab) => opened.includes(tab))
    .map((tab) => <KeptTab key={tab} tab={tab} isInView={tab === shown} />);
}

function KeptTab({ tab, isInView }: { tab: AppScreenTab; isInView: boolean }) {
  const Screen = tabScreens[tab];
  return (
    <View
      aria-hidden={!isInView}
      importantForAccessibility={isInView ? 'auto' : 'no-hide-descendants'}
      style={[StyleSheet.absoluteFill, !isInView && away]}
    >
      <TabInViewContext value={isInView}>
        <AppThemeBuilder followAppTheme brightness={brightnessOfTab(tab)}>
          <ErrorBoundary name={`tab ${tab}`}>
            <Screen />
          </ErrorBoundary>
        </AppThemeBuilder>
      </TabInViewContext>
    </View>
  );
}

const styles = StyleSheet.create({ feed: { flex: 1, backgroundColor: '#000000' } });

/** On phones a view that is not displayed loses its size, and its lists their places with that. */
const away = Platform.select({
  web: { display: 'none' as const },
  default: { transform: [{ translateX: 100_000 }] },
});
