import { Animated } from 'react-native';
import { AppPageRoute } from '@/routes/AppRoute';
import { drawTransition } from './transitions';

const entering = new Animated.Value(0.5).interpolate({ inputRange: [0, 1], outputRange: [0, 1] });
const motion = { entering, covering: entering, isMoving: true, width: 390, height: 844 };

test.each(['cupertino', 'downToUp', 'topLevel', 'size', 'native', 'zoom'] as const)(
  'with less motion, %s only fades in',
  (transition) => {
    const route = Object.assign(Object.create(AppPageRoute.prototype), { transition });
    expect(drawTransition(route, motion, false).page).toHaveProperty('transform');
    expect(drawTransition(route, motion, true)).toEqual({ page: { opacity: entering } });
  },
);
