import type { CSSProperties } from 'react';
import { assetAddress } from '@/ui/assets/assetSource';
import { tryAgainOnline } from '../image/tryAgainOnline';
import { pressable } from './Span.web';
import { type InlinePictureProps, MIDDLE_OF_LINE } from './spanProps';

/** The place that browsers take for the middle of a line: half the height of an x. */
const BROWSER_MIDDLE = 0.242;

/** A small picture among the letters of a text, in the middle of their line and never raising it. */
export function InlinePicture(props: InlinePictureProps) {
  const { source, alt, size, fontSize, isRound = false, spaceBefore = 0, onPress } = props;
  const style: CSSProperties = {
    width: size,
    height: size,
    objectFit: 'contain',
    verticalAlign: 'middle',
    position: 'relative',
    top: (BROWSER_MIDDLE - MIDDLE_OF_LINE) * fontSize,
    margin: `${-fontSize / 2}px 0 ${-fontSize / 2}px ${spaceBefore}px`,
    ...(isRound && { borderRadius: '50%' }),
    // Whoever copies the text doesn't want the name of a button in it.
    ...(onPress && { cursor: 'pointer', userSelect: 'none' }),
  };
  return (
    <img
      src={assetAddress(source)}
      alt={alt}
      draggable={false}
      style={style}
      onError={tryAgainOnline}
      {...(onPress && pressable('button', onPress))}
    />
  );
}
