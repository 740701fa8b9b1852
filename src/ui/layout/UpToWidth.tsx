import type { ReactNode } from 'react';
import { View } from 'react-native';

interface UpToWidthProps {
  width: number;
  children: ReactNode;
}

/**
 * As wide as it says, or as its place where that is narrower. What has an `aspectRatio` too goes
 * inside: phones take its height from a `width` of its own before they look at its `maxWidth`.
 */
export const UpToWidth = ({ width, children }: UpToWidthProps) => (
  <View style={{ width, maxWidth: '100%' }}>{children}</View>
);
