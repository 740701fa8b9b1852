import type { CSSProperties } from 'react';
import { View } from 'react-native';
import { FADE_MS, type FadingImageProps } from './fadingImageProps';
import { useImageSource } from './useImageSource';

/**
 * A picture that fades in when it has to be waited for. The bare element: a list that scrolls brings
 * several of them in every frame.
 */
export const FadingImage = ({
  url,
  alt,
  fit,
  position,
  style,
  onLoad,
  onError,
}: FadingImageProps) => (
  <View style={style}>
    <img
      key={url}
      ref={useImageSource(url, hideWhileLoading)}
      alt={alt}
      draggable={false}
      decoding="async"
      style={{ ...filling, objectFit: fit, objectPosition: cssPosition(position) }}
      onLoad={({ currentTarget }) => {
        fadeIn(currentTarget);
        onLoad(false);
      }}
      onError={onError}
    />
  </View>
);

const filling: CSSProperties = {
  position: 'absolute',
  inset: 0,
  width: '100%',
  height: '100%',
  borderRadius: 'inherit',
};

/**
 * Pictures that load within this time don't fade in: a list draws ahead of the finger, and fading
 * costs a layer.
 */
const SOON_MS = 250;
const hiddenSince = new WeakMap<HTMLImageElement, number>();

function hideWhileLoading(image: HTMLImageElement): void {
  if (image.complete) return;
  image.style.opacity = '0';
  hiddenSince.set(image, performance.now());
}

function fadeIn(image: HTMLImageElement): void {
  const since = hiddenSince.get(image);
  if (since === undefined) return;
  hiddenSince.delete(image);
  image.style.opacity = '';
  if (performance.now() - since > SOON_MS) image.animate({ opacity: [0, 1] }, FADE_MS);
}

const cssPosition = (position: FadingImageProps['position']): string =>
  typeof position === 'string' ? position : 'center';
