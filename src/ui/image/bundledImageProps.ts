import type { StyleProp, ViewStyle } from 'react-native';
import type { AssetSource } from '@/ui/assets/assetSource';

export interface BundledImageProps {
  source: AssetSource;
  fit?: 'contain' | 'cover';
  style: StyleProp<ViewStyle>;
}
