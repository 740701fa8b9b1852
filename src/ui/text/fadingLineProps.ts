import type { StyleProp, ViewStyle } from 'react-native';
import type { AppTextProps } from './AppText';

export interface FadingLineProps extends Pick<AppTextProps, 'size' | 'weight' | 'color'> {
  text: string;
  /** Of the place that it has. */
  style?: StyleProp<ViewStyle>;
}

/** How much of the end fades. */
export const LINE_FADE = 12;
