/*
 * What a glyph is drawn from; `size` sets font size, line height and width alike.
 */
import type { StyleProp, TextStyle } from 'react-native';
import type { Color } from '@/core/color';

export interface GlyphProps {
  letter: string;
  size: number;
  color: Color;
  style?: StyleProp<TextStyle>;
}
