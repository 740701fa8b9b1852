import type { StyleProp, ViewStyle } from 'react-native';
import type { AssetSource } from '@/ui/assets/assetSource';

export interface BundledImageProps {
  source: AssetSource;
  /** What it shows, for who can't see it. Without one it counts as decoration. */
  alt?: string;
  fit?: 'contain' | 'cover';
  style: StyleProp<ViewStyle>;
}
