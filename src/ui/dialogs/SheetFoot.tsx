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
 * or the button that ends a choice.
 */
export function SheetFoot({ children, style }: SheetFootProps) {
  const { offset, restAt, below } = useContext(SheetPlaceContext);
  const { bottom } = useSafeAreaInsets();
  const foot = usePageFoot(below);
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
      style={[styles.foot, { paddingBottom: bottom, transform: [{ translateY }] }, style]}
    >
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  foot: { position: 'absolute', left: 0, right: 0, bottom: 0, pointerEvents: 'box-none' },
});
