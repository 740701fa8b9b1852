import { ScrollView } from 'react-native';
import type { ScrollerInPagerProps } from './ScrollerInPager';

/** Browsers let the inner scroller go first by themselves. */
export const ScrollerInPager = ({ onHiddenChange: _, ...props }: ScrollerInPagerProps) => (
  <ScrollView {...props} />
);
