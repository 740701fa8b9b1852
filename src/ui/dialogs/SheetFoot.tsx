import { type ReactNode, useContext } from 'react';
import { Animated, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { usePageFoot } from '@/ui/growl/pageFoot';
import { SheetPlaceContext } from './sheetScroll';

interface SheetFootProps {
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/**
 * Stays at the lower edge of the screen, however far the sheet around it is open: a place to write,
 * or the button that ends a choice. It reaches under the system's bar, as the sheet does behind it.
 */
export function SheetFoot({ children, style }: SheetFootProps) {
  const { offset, restAt, below } = useContext(SheetPlaceContext);
  const { bottom } = useSafeAreaInsets();
  const foot = usePageFoot();
  const translateY =
    restAt > 0
      ? offset.interpolate({
          inputRange: [0, restAt],
          outputRange: [0, -restAt],
          extrapolate: 'clamp',
        })
      : 0;
  return (
    <Animated.View
      {...foot}
      style={[
        styles.foot,
        { bottom: -below, paddingBottom: bottom + below, transform: [{ translateY }] },
        style,
      ]}
    >
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  foot: { position: 'absolute', left: 0, right: 0, pointerEvents: 'box-none' },
});
