import type { CSSProperties } from 'react';
import { View } from 'react-native';
import { FADE_MS, type FadingImageProps } from './fadingImageProps';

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
      ref={hideWhileLoading}
      src={url}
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

function hideWhileLoading(image: HTMLImageElement | null): void {
  if (image && !image.complete) image.style.opacity = '0';
}

function fadeIn(image: HTMLImageElement): void {
  if (image.style.opacity !== '0') return;
  image.style.opacity = '';
  image.animate({ opacity: [0, 1] }, FADE_MS);
}

const cssPosition = (position: FadingImageProps['position']): string =>
  typeof position === 'string' ? position : 'center';
