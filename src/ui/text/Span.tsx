import { Text } from 'react-native';
import { usePartPress } from '@/ui/touch/touchAround';
import type { SpanProps } from './spanProps';

/** A run of letters inside a text that looks different or leads somewhere. */
export const Span = ({ onPress, ...rest }: SpanProps) => {
  const press = usePartPress(onPress);
  return <Text {...rest} {...(press && { role: 'link', onPress: press })} />;
};
