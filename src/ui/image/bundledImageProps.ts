import type { StyleProp, ViewStyle } from 'react-native';
import type { AssetSource } from '@/ui/assets/assetSource';

export interface BundledImageProps {
  source: AssetSource;
  /** A description for people who can't see the picture. Without one it counts as decoration. */
  alt?: string;
  fit?: 'contain' | 'cover';
  style: StyleProp<ViewStyle>;
}
