import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useComputed } from '@/ui/reactive/useComputed';
import type { PlacementRun } from './PlacementRun';

interface WhileOutProps {
  run: PlacementRun;
  /** The other way round: while all stickers are in the sheet. */
  not?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Shown while a sticker is out of the sheet. It is drawn before, since no drag can wait for that. */
export function WhileOut({ run, not = false, style, children }: WhileOutProps) {
  const isShown = useComputed(() => run.isStickerOut !== not);
  return <View style={[style, { display: isShown ? 'flex' : 'none' }]}>{children}</View>;
}
