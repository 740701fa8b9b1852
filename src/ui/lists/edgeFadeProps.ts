import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface EdgeFadeProps {
  axis?: 'vertical' | 'horizontal';
  /** How much of an edge fades. */
  length: number;
  style?: StyleProp<ViewStyle>;
  contentContainerStyle?: StyleProp<ViewStyle>;
  children: ReactNode;
}

interface Extent {
  offset: number;
  view: number;
  content: number;
}

/** Whether there is more than is seen. */
export interface HiddenParts {
  before: boolean;
  after: boolean;
}

/** Sizes are fractions of a point on most screens, and a part of a point is nothing to scroll to. */
export const hiddenParts = ({ offset, view, content }: Extent): HiddenParts => ({
  before: offset > 1,
  after: view > 0 && content - view - offset > 1,
});
