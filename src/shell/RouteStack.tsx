import {
  CommonActions,
  createNavigationContainerRef,
  DarkTheme,
  NavigationContainer,
  type ParamListBase,
  useNavigation,
} from '@react-navigation/native';
import {
  createStackNavigator,
  type StackNavigationOptions,
  type StackNavigationProp,
  useCardAnimation,
} from '@react-navigation/stack';
import { forwardRef, useEffect, useState } from 'react';
import { Platform } from 'react-native';
import { InnerScreen, ScreenContext } from 'react-native-screens';
import { searchRoute } from '@/pages/search';
import { useStatusBarLook } from '@/platform/statusBar';
import { AppPageRoute, type AppRoute } from '@/routes/AppRoute';
import { isObjected, requestClose } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';
import { RouteMotionContext } from '@/ui/motion/routeMotion';
import { RouteView } from './RouteView';
import { curveOf } from './transitions';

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
 * Brings the list of open routes and the drawn stack in line. A swipe removes a page from the
 * drawing first; a swipe that was broken off can bring back one that is closed already.
 */
function compareWithDrawing(): void {
  const drawn = new Set(container.getRootState()?.routes.map((entry) => entry.key));
  const swipedAway = rootNavigator.peek().filter((route) => !drawn.has(route.id));
  const isAsked = swipedAway.filter((route) => !requestClose(route)).length > 0;
  if (isAsked || drawn.size > rootNavigator.peek().length) drawOpenRoutes();
}

/** As far from its edge a page of any app on an iPhone is swiped back. */
const SWIPED_EDGE = 20;

function optionsFor({ route: { key } }: { route: { key: string } }): StackNavigationOptions {
  const route = rootNavigator.find(key);
  if (!route) return {};
  const config = { duration: route.duration, easing: curveOf(route) };
  const motion = { animation: 'timing' as const, config };
  // Below a page without an animation, an iPhone throws everything away and builds it anew later.
  const keepsPageBelow = Platform.OS === 'ios' && route.name === searchRoute.name;
  return {
    animation: route.duration > 0 || keepsPageBelow ? 'default' : 'none',
    presentation: route.seeThrough ? 'transparentModal' : 'card',
    transitionSpec: { open: motion, close: motion },
    // Every route draws its own motion, see `RouteView`.
    cardStyleInterpolator: () => ({}),
    cardOverlayEnabled: false,
    cardStyle: { flex: 1, overflow: 'hidden' },
    // What flies in is moved about with a finger itself, from its edges, too.
    gestureEnabled:
      Platform.OS === 'ios' && route instanceof AppPageRoute && route.transition !== 'flight',
    gestureResponseDistance: SWIPED_EDGE,
  };
}

/** Holds on to its route, which leaves the list before it has moved out of view. */
function StackEntry({ id }: { id: string }) {
  const [route] = useState(() => rootNavigator.find(id));
  const { current, next, layouts } = useCardAnimation();
  const isMoving = useIsMoving(route);
  useAskBeforeSwipe(route);
  const motion = {
    entering: current.progress,
    covering: next?.progress,
    isMoving,
    ...layouts.screen,
  };
  return (
    <RouteMotionContext value={motion}>{route && <RouteView route={route} />}</RouteMotionContext>
  );
}

/** A page that somebody objects to closing glides back, and they are asked. */
function useAskBeforeSwipe(route: AppRoute | undefined): void {
  const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
  useEffect(
    () =>
      navigation.addListener('beforeRemove', (event) => {
        // A route that our own list closed comes as a reset; a POP is a swipe.
        if (event.data.action.type !== 'POP' || !route || !isObjected(route)) return;
        event.preventDefault();
        // A busy phone tells of one swipe twice, the second time under the question.
        queueMicrotask(() => rootNavigator.peek().at(-1) === route && requestClose(route));
      }),
    [navigation, route],
  );
}

/** Whether the navigator is bringing the route in or out. */
function useIsMoving(route: AppRoute | undefined): boolean {
  const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
  const [isMoving, setMoving] = useState(false);
  useEffect(() => {
    const stops = [
      navigation.addListener('transitionStart', () => setMoving(true)),
      navigation.addListener('transitionEnd', () => {
        setMoving(false);
        if (route) route.hasArrived = true;
      }),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [navigation, route]);
  return isMoving;
}

const theme = { ...DarkTheme, colors: { ...DarkTheme.colors, background: 'transparent' } };

const ScreenWithStatusBar: typeof InnerScreen = forwardRef((props, ref) => (
  <InnerScreen {...props} {...useStatusBarLook()} ref={ref} />
));

/** Draws what is open, on phones with the system's own swipe back. */
export function RouteStack() {
  const [firstState] = useState(() => toState(rootNavigator.peek()));
  useEffect(() => rootNavigator.addListener(drawOpenRoutes), []);
  return (
    <NavigationContainer
      ref={container}
      theme={theme}
      initialState={firstState}
      onReady={drawOpenRoutes}
      onStateChange={compareWithDrawing}
    >
      <ScreenContext value={Platform.OS === 'ios' ? ScreenWithStatusBar : InnerScreen}>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="route" options={optionsFor}>
            {({ route }) => <StackEntry id={route.key} />}
          </Stack.Screen>
        </Stack.Navigator>
      </ScreenContext>
    </NavigationContainer>
  );
}
