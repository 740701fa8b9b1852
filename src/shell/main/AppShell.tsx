import {
  type ReactNode,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { useBackRule } from '@/routes/back';
import { rootRoute } from '@/routes/startRoutes';
import { useShownArg } from '@/routes/useShownArg';
import { AccountService } from '@/services/account/AccountService';
import { requestPushPermission } from '@/services/messaging/MessagingService';
import { type AppScreenTab, ShellStore } from '@/services/shell/ShellStore';
import { ClearOfBars } from '@/ui/layout/ClearOfBars';
import { usePageTitle } from '@/ui/layout/usePageTitle';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { AppThemeBuilder, usePalette } from '@/ui/theme/AppThemeScope';
import { useBarsOver } from '@/ui/theme/useBarsOver';
import { useMouseScrolling } from '@/ui/touch/useMouseScrolling';
import { shellIsCovered } from '@/ui/visibility/useIsInFront';
import { useHeldFocus, type ViewElement } from '../heldFocus';
import { reportScreen } from '../reportScreen';
import { BackToCloseBanner } from './BackToCloseBanner';
import { brightnessOfTab, MainTabs } from './MainTabs';
import { MenuEdge, MenuPull } from './MenuEdge';
import { NavigationBar } from './NavigationBar';
import { OwnMenu } from './OwnMenu';

/** The home of everyone who is signed in: a tab's screen, the bar to change it, the own menu. */
export function AppShell({ tab }: { tab?: string }) {
  const isLoggedIn = useComputed(() => AccountService.instance.isLoggedIn);
  return isLoggedIn ? <Shell tab={tab} /> : null;
}

function Shell({ tab }: { tab?: string }) {
  const [store, setStore] = useState<ShellStore | null>(null);
  const firstTab = useRef(tab);
  // Made before the first paint, since nothing can be drawn without it.
  useLayoutEffect(() => {
    const made = new ShellStore(firstTab.current);
    setStore(made);
    void made.load();
    void requestPushPermission();
    return () => made.dispose();
  }, []);
  return store && <OpenShell store={store} />;
}

/** Home is where the app is called by its own name. */
const tabNames: Record<AppScreenTab, string> = {
  home: '',
  discover: 'Discover',
  chat: 'Friends',
  notifications: 'Notifications',
};

function OpenShell({ store }: { store: ShellStore }) {
  const tab = useRefValue(store.selectedTab);
  useShownArg(rootRoute, 'tab', tab === 'home' ? undefined : tab);
  usePageTitle(tabNames[tab]);
  const menuOpen = useRefValue(store.profileMenuOpen);
  const screenName = useReactive(() => store.currentScreenName);
  useEffect(() => reportScreen(screenName), [screenName]);
  useMouseScrolling();
  useBackRule({
    // The second press finds no rule here, and with that the way out of the app.
    applies: () => store.profileMenuOpen.peek() || !store.backPressTimer.peek(),
    run: () => void store.stepBack(),
    isStep: true,
    leadsAway: () => !store.profileMenuOpen.peek(),
  });
  const brightness = brightnessOfTab(tab);
  // The menu begins with a picture of its own.
  useBarsOver(menuOpen ? 'dark' : (brightness ?? null));
  useEffect(() => {
    shellIsCovered.set(menuOpen);
    return () => shellIsCovered.set(false);
  }, [menuOpen]);
  const ground = useRef<ViewElement>(null);
  const [pull] = useState(() => new MenuPull());
  // A browser lets go of a finger when a view around it loses the focus.
  useHeldFocus(ground, !useReactive(() => store.profileMenuOpen.value && !pull.isHeld.value));
  return (
    <AppThemeBuilder followAppTheme brightness={brightness}>
      <Ground box={ground} isCovered={menuOpen}>
        <View style={styles.screen}>
          <ClearOfBars bottom>
            <MenuEdge store={store} pull={pull}>
              <MainTabs store={store} />
            </MenuEdge>
          </ClearOfBars>
          <BackToCloseBanner store={store} />
        </View>
        <NavigationBar store={store} />
      </Ground>
      <OwnMenu store={store} pull={pull} />
    </AppThemeBuilder>
  );
}

interface GroundProps {
  box: RefObject<ViewElement | null>;
  isCovered: boolean;
  children: ReactNode;
}

function Ground({ box, isCovered, children }: GroundProps) {
  const { background } = usePalette();
  return (
    <View
      ref={box}
      collapsable={false}
      // In browsers the held focus does this.
      aria-hidden={Platform.OS === 'web' ? undefined : isCovered}
      style={[styles.ground, { backgroundColor: background }]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ ground: { flex: 1 }, screen: { flex: 1 } });
