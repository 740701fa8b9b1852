import { type CSSProperties, useCallback } from 'react';
import { tryAgainOnline } from '@/ui/image/tryAgainOnline';
import { ShockEffect } from '@/ui/sprite/ShockEffect';
import { STICKER_SIZE } from '../StickerTile';
import {
  HALF,
  leanOf,
  type PlacedStickerViewProps,
  POP_DROP,
  POP_MS,
} from './placedStickerViewProps';

/** Bare elements: a post can have hundreds of them, and a feed several such posts. */
export function PlacedStickerView({ placement, popsInAfter }: PlacedStickerViewProps) {
  const { positionX, positionY, rotation, sticker, isCharged } = placement;
  const popIn = useCallback(
    (element: HTMLElement | null) => {
      if (popsInAfter === null) return;
      element?.animate(
        [
          { opacity: 0, transform: `translateY(${-POP_DROP}px)` },
          { opacity: 1, transform: 'none' },
        ],
        {
          delay: popsInAfter,
          duration: POP_MS - popsInAfter,
          easing: 'cubic-bezier(0.19, 1, 0.22, 1)',
          fill: 'backwards',
        },
      );
    },
    [popsInAfter],
  );
  const { name, imgUrl } = sticker.peek();
  const picture = (
    <img
      src={imgUrl}
      alt={name ?? 'Sticker'}
      draggable={false}
      decoding="async"
      style={filling}
      onError={tryAgainOnline}
    />
  );
  return (
    <div ref={popIn} style={{ ...box, left: `${positionX * 100}%`, top: `${positionY * 100}%` }}>
      <div style={{ transform: `rotate(${leanOf(rotation)}deg)` }}>
        {isCharged ? (
          <ShockEffect kind="square" size={STICKER_SIZE}>
            {picture}
          </ShockEffect>
        ) : (
          picture
        )}
      </div>
    </div>
  );
}

const box: CSSProperties = { position: 'absolute', marginLeft: -HALF, marginTop: -HALF };
const filling: CSSProperties = {
  display: 'block',
  width: STICKER_SIZE,
  height: STICKER_SIZE,
  objectFit: 'contain',
};
