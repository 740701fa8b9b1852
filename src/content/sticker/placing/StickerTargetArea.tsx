import { type ReactNode, useContext, useEffect, useRef } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { StickerTargetController } from '@/services/stickers/StickerTargetController';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { StickerLayer } from './StickerLayer';
import { StickerScopeContext } from './StickerScope';

interface StickerTargetAreaProps {
  target: StickerTargetController;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Content that stickers can be put on, with those that lie there. */
export function StickerTargetArea({ target, style, children }: StickerTargetAreaProps) {
  const scope = useContext(StickerScopeContext);
  const view = useRef<ViewElement>(null);
  useEffect(() => scope?.register({ target, view }), [scope, target]);
  return (
    <View ref={view} testID="sticker-target" collapsable={false} style={style}>
      {children}
      <StickerLayer target={target} />
    </View>
  );
}
