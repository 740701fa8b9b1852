/*
 * Describes which edges of the children fade, along which axis and how far.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface FadeMaskProps {
  /** Which edges fade. */
  before: boolean;
  after: boolean;
  isVertical: boolean;
  length: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}
