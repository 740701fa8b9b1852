import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ErrorController } from '@/core/errors';
import { type AppScreenTab, appScreenTabs, type ShellStore } from '@/services/shell/ShellStore';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import { fetchedView } from '@/ui/states/fetchedView';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { KeptTabs } from '@/ui/tabs/KeptTabs';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';

const fetchHome = () => import('@/screens/feed/HomeFeedScreen').then((m) => m.HomeFeedScreen);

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
  // Everyone begins there, so its code comes along with the shell's.
  home: fetchedView('home', fetchHome, feedGround, { ahead: true }),
  discover: fetchedView('discover', () =>
    import('@/screens/discover/DiscoverPage').then((m) => m.DiscoverPage),
  ),
  chat: fetchedView('chat', () =>
    import('@/screens/chat/list/ChatListScreen').then((m) => m.ChatListScreen),
  ),
  notifications: fetchedView('notifications', () =>
    import('@/screens/notifications/NotificationsScreen').then((m) => m.NotificationsScreen),
  ),
};

/** Videos and pictures fill the home tab, so it is dark under every theme. */
export const brightnessOfTab = (tab: AppScreenTab) => (tab === 'home' ? 'dark' : undefined);

export function MainTabs({ store }: { store: ShellStore }) {
  const shown = useRefValue(store.selectedTab);
  return <KeptTabs tabs={appScreenTabs} selected={shown} renderTab={drawTab} />;
}

function drawTab(tab: AppScreenTab) {
  const Screen = tabScreens[tab];
  return (
    <AppThemeBuilder followAppTheme brightness={brightnessOfTab(tab)}>
      <ErrorBoundary name={`tab ${tab}`}>
        <Screen />
      </ErrorBoundary>
    </AppThemeBuilder>
  );
}

const styles = StyleSheet.create({ feed: { flex: 1, backgroundColor: '#000000' } });
