import type { ReactNode } from 'react';
import { Platform, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useComputed } from '@/ui/reactive/useComputed';
import type { PlacementRun } from './PlacementRun';

interface WhileOutProps {
  run: PlacementRun;
  /** The other way round: while all stickers are in the sheet. */
  not?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/**
 * Shown while a sticker is out of the sheet. It is drawn before, since no drag can wait for that, and
 * keeps its place: it has to lie over what it takes turns with.
 */
export function WhileOut({ run, not = false, style, children }: WhileOutProps) {
  const isShown = useComputed(() => run.isStickerOut !== not);
  return (
    <View collapsable={false} style={[style, !isShown && styles.hidden]}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  // With `display: none`, a browser would have to lay everything out anew in the frame that shows
  // it. Far outside of the screen, animations rest.
  hidden: Platform.select({
    web: { visibility: 'hidden', transform: [{ translateX: -10_000 }] } as ViewStyle,
    default: { display: 'none' },
  }),
});
