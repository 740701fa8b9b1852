import type { ComponentProps } from 'react';
import { ScrollView } from 'react-native';

/**
 * Scrolls sideways. A tap on an iPhone's clock brings a page to its top only if a single scroller on
 * it allows that.
 */
export const ScrollRow = (props: Omit<ComponentProps<typeof ScrollView>, 'horizontal'>) => (
  <ScrollView {...props} horizontal showsHorizontalScrollIndicator={false} scrollsToTop={false} />
);
