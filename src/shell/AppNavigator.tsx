import {
  CommonActions,
  createNavigationContainerRef,
  DarkTheme,
  NavigationContainer,
  type ParamListBase,
} from '@react-navigation/native';
import { createStackNavigator, type StackNavigationOptions } from '@react-navigation/stack';
import { useEffect, useState } from 'react';
import { Platform } from 'react-native';
import { trackScreenView } from '@/core/analytics';
import { AppPageRoute, type AppRoute } from '@/routes/AppRoute';
import { reopenAddressedPage } from '@/routes/addresses';
import { listenForBack } from '@/routes/backSources';
import { rootNavigator } from '@/routes/RouteNavigator';
import { reportScreenViews } from '@/routes/screenViews';
import { currentShellStore } from '@/services/shell/ShellStore';
import { GrowlHost } from '@/ui/growl/GrowlHost';
import { TooltipHost } from '@/ui/touch/Tooltip';
import { FloatingViews } from './FloatingViews';
import { RouteView } from './RouteView';
import { pageCurve } from './transitions';

/*
 * The stack of open pages, sheets and dialogs, and the growls above it. To add a page:
 *
 * 1. Name it in `src/routes`, in a file of its feature, with a helper that opens it:
 *
 *      export const questRoute = defineRoute<{ questId: string }>('quest');
 *      export const openQuestPage = (questId: string) => pushRoute(questRoute, { questId });
 *
 * 2. Write its screen in `src/screens`. It gets the arguments as its props:
 *
 *      export function QuestScreen({ questId }: { questId: string }) { … }
 *
 * 3. Bring the two together in `screenTable.ts`. The screen's code is loaded when first needed.
 */

const Stack = createStackNavigator<ParamListBase>();
const container = createNavigationContainerRef<ParamListBase>();

const toState = (routes: readonly AppRoute[]) => ({
  index: routes.length - 1,
  routes: routes.map((route) => ({ key: route.id, name: 'route' })),
});

/** Makes the drawn stack equal to the list of open routes, which is the one that counts. */
function drawOpenRoutes(): void {
  if (!container.isReady()) return;
  container.dispatch((state) =>
    CommonActions.reset({ ...state, ...toState(rootNavigator.peek()) }),
  );
}

/**
 * A page that was swiped away has left the drawing before the list. One that the navigator brings
 * back by itself, as after a swipe that was broken off, is not open any more.
 */
function compareWithDrawing(): void {
  const drawn = new Set(container.getRootState()?.routes.map((entry) => entry.key));
  for (const route of rootNavigator.peek()) if (!drawn.has(route.id)) rootNavigator.remove(route);
  if (drawn.size > rootNavigator.peek().length) drawOpenRoutes();
}

function optionsFor({ route: { key } }: { route: { key: string } }): StackNavigationOptions {
  const route = rootNavigator.find(key);
  if (!route) return {};
  const page = route instanceof AppPageRoute ? route : null;
  const easing = pageCurve(page?.transition ?? 'topLevel');
  const motion = { animation: 'timing' as const, config: { duration: route.duration, easing } };
  return {
    // Browsers draw no transition unless they are told to.
    animation: route.duration > 0 ? 'default' : 'none',
    presentation: route.seeThrough ? 'transparentModal' : 'card',
    transitionSpec: { open: motion, close: motion },
    // Every route draws its own motion, see `RouteView`.
    cardStyleInterpolator: () => ({}),
    cardOverlayEnabled: false,
    // A page scrolls inside itself; the navigator would let it outgrow a browser's window.
    cardStyle: { flex: 1, minHeight: 0, overflow: 'hidden' },
    gestureEnabled: Platform.OS === 'ios' && page?.transition === 'cupertino',
  };
}

/** Holds on to its route, which leaves the list before it has moved out of view. */
function StackEntry({ id }: { id: string }) {
  const [route] = useState(() => rootNavigator.find(id));
  return route && <RouteView route={route} />;
}

const theme = { ...DarkTheme, colors: { ...DarkTheme.colors, background: 'transparent' } };

const rootScreenName = () => currentShellStore.peek()?.screenName ?? null;

export function AppNavigator() {
  const [firstState] = useState(() => {
    reopenAddressedPage();
    return toState(rootNavigator.peek());
  });
  useEffect(() => rootNavigator.addListener(drawOpenRoutes), []);
  useEffect(listenForBack, []);
  useEffect(() => reportScreenViews({ report: trackScreenView, rootScreenName }), []);
  return (
    <>
      <NavigationContainer
        ref={container}
        theme={theme}
        initialState={firstState}
        onReady={drawOpenRoutes}
        onStateChange={compareWithDrawing}
        documentTitle={{ enabled: false }}
      >
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="route" options={optionsFor}>
            {({ route }) => <StackEntry id={route.key} />}
          </Stack.Screen>
        </Stack.Navigator>
      </NavigationContainer>
      <FloatingViews />
      <GrowlHost />
      <TooltipHost />
    </>
  );
}
