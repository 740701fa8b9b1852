/*
 * Props shared by both `GlidingBox` components, the animated one and the browser's.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { Color } from '@/core/color';

export interface GlidingBoxProps {
  backgroundColor: Color;
  borderColor?: Color;
  duration?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}
