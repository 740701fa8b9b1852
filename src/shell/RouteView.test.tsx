import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo, Animated } from 'react-native';
import { registerService } from '@/core/services';
import { type AppRoute, type ModalKind, ModalRoute } from '@/routes/AppRoute';
import { pushBuiltRoute } from '@/routes/pushRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import { replaceWithRootRoute } from '@/routes/startRoutes';
import { ThemeService } from '@/services/ThemeService';
import { RouteMotionContext } from '@/ui/motion/routeMotion';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { RouteView } from './RouteView';

// All pages of the app, and the native modules that they need.
jest.mock('./PageScreen', () => ({ PageScreen: () => null }));

const entering = new Animated.Value(1).interpolate({ inputRange: [0, 1], outputRange: [0, 1] });
const motion = { entering, covering: undefined, isMoving: false, width: 390, height: 844 };

test.each<ModalKind>(['sheet', 'dialog', 'overlay'])(
  'can be closed although it fails to draw: %s',
  async (kind) => {
    jest.spyOn(console, 'error').mockImplementation(() => {});
    registerService(new ThemeService());
    void replaceWithRootRoute();
    const route = new ModalRoute({ kind }, () => {
      throw new Error('Nothing in here can be drawn');
    });
    const closed = pushBuiltRoute(route);
    await render(
      <AppThemeBuilder>
        <RouteMotionContext value={motion}>
          <RouteView route={route} />
        </RouteMotionContext>
      </AppThemeBuilder>,
    );
    await fireEvent.press(screen.getByRole('button', { name: 'Close' }));
    await closed;
    expect(rootNavigator.peek()).toHaveLength(1);
  },
);

test('VoiceOver goes on where it was when one comes back to a page that came without a transition', async () => {
  registerService(new ThemeService());
  void replaceWithRootRoute();
  const [page] = rootNavigator.peek() as [AppRoute];
  await render(
    <AppThemeBuilder>
      <RouteMotionContext value={motion}>
        <RouteView route={page} />
      </RouteMotionContext>
    </AppThemeBuilder>,
  );
  page.hasArrived = true;
  await act(async () => void pushBuiltRoute(new ModalRoute({ kind: 'dialog' }, () => null)));
  await act(async () => void rootNavigator.pop());
  expect(AccessibilityInfo.sendAccessibilityEvent).not.toHaveBeenCalled();
});
