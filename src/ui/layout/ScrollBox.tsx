import { ScrollView } from 'react-native';
import type { ScrollBoxProps } from './scrollBoxProps';

/** A small box whose content scrolls where it doesn't fit. */
export const ScrollBox = ({ style, contentStyle, children }: ScrollBoxProps) => (
  <ScrollView nestedScrollEnabled style={style} contentContainerStyle={contentStyle}>
    {children}
  </ScrollView>
);
