import type { CSSProperties } from 'react';
import { View } from 'react-native';
import { assetAddress } from '@/ui/assets/assetSource';
import type { BundledImageProps } from './bundledImageProps';
import { tryAgainOnline } from './tryAgainOnline';
import { useImageSource } from './useImageSource';

/** The bare element: the library's own lays out the page each time that it is drawn. */
export const BundledImage = ({ source, alt = '', fit = 'contain', style }: BundledImageProps) => (
  <View style={style}>
    <img
      ref={useImageSource(assetAddress(source))}
      alt={alt}
      draggable={false}
      style={{ ...filling, objectFit: fit }}
      onError={tryAgainOnline}
    />
  </View>
);

const filling: CSSProperties = { position: 'absolute', inset: 0, width: '100%', height: '100%' };
