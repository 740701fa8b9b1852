import { View } from 'react-native';
import { StickerModel } from '@/models';
import { AppImage } from '@/ui/image/AppImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { ShockEffect } from '@/ui/sprite/ShockEffect';
import { intAttr } from '../../document/attributes';
import type { ContentNode } from '../../document/ContentNode';
import type { RenderScope } from '../RenderScope';
import { useHydrated } from '../useHydrated';

const SIDE = 64;

interface StickerNodeProps {
  node: ContentNode;
  scope: RenderScope;
}

export function StickerNode({ node, scope }: StickerNodeProps) {
  const id = intAttr(node, 'id');
  if (id === null) return null;
  return <Sticker id={id} isCharged={node.attrs.is_charged === true} scope={scope} />;
}

interface StickerProps {
  id: number;
  isCharged: boolean;
  scope: RenderScope;
}

function Sticker({ id, isCharged, scope }: StickerProps) {
  const { model, isMissing } = useHydrated(scope.hydration, 'sticker-id', String(id), StickerModel);
  const sticker = useReactive(() => model?.value);
  const box = { width: SIDE, height: SIDE };
  if (!sticker) return isMissing ? <View style={box} /> : null;
  return (
    <View style={box}>
      <ShockEffect kind="square" size={SIDE} compact disabled={!isCharged}>
        <View style={box}>
          <AppImage url={sticker.imgUrl} alt={sticker.name ?? 'Sticker'} fit="contain" />
        </View>
      </ShockEffect>
    </View>
  );
}
