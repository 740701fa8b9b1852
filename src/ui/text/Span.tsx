import { Text } from 'react-native';
import type { SpanProps } from './spanProps';

/** A run of letters inside a text that looks different or leads somewhere. */
export const Span = ({ onPress, ...rest }: SpanProps) => (
  <Text {...rest} {...(onPress && { role: 'link', onPress })} />
);
