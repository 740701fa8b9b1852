/*
 * Wraps its children in a View held by the controller's `place`, and makes that View transparent
 * while `isAway` is set, so the layout around it does not shift.
 */
import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import type { AppZoomableController } from './AppZoomableController';

interface ZoomablePlaceProps {
  of: AppZoomableController;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Where a picture stands, empty while the picture is away. */
export function ZoomablePlace({ of, style, children }: ZoomablePlaceProps) {
  const isAway = useRefValue(of.isAway);
  // `collapsable={false}` keeps Android from dropping the native view that `place` points to.
  return (
    <View ref={of.place} collapsable={false} style={[style, isAway && { opacity: 0 }]}>
      {children}
    </View>
  );
}
