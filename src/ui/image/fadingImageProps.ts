import type { ImageContentFit, ImageContentPosition } from 'expo-image';
import type { StyleProp, ViewStyle } from 'react-native';

export interface FadingImageProps {
  url: string;
  /** Empty for decoration. */
  alt: string;
  fit: ImageContentFit;
  position: ImageContentPosition;
  style: StyleProp<ViewStyle>;
  /** It will be enlarged: phones would else keep only the pixels that its view has room for. */
  keepsPixels?: boolean;
  /** `isFetched`: it came over the network. */
  onLoad: (isFetched: boolean) => void;
  onError: () => void;
}

export const FADE_MS = 250;
