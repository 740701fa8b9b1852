import type { TextStyle } from 'react-native';
import type { Color } from '@/core/color';
import type { PaletteColor } from '@/ui/theme/palette';
import type { FontWeight } from '@/ui/theme/typography';

export interface ContentTextStyle {
  size?: number;
  lineHeight?: number;
  weight?: FontWeight;
  color?: PaletteColor | Color;
  /** For texts that stand on pictures. */
  shadow?: Pick<TextStyle, 'textShadowColor' | 'textShadowOffset' | 'textShadowRadius'>;
}

export interface ContentViewerStyle {
  /** Between one block and the next. */
  blockSpacing?: number;
  baseTextStyle?: ContentTextStyle;
  linkStyle?: ContentTextStyle;
  /** Of mentions and tags. */
  mentionStyle?: ContentTextStyle;
  /** Cuts the text off with an ellipsis. */
  maxLines?: number;
  /** The most that a picture may take; its own size is the limit otherwise. */
  maxMediaWidth?: number;
  maxMediaHeight?: number;
}

export const DEFAULT_BLOCK_SPACING = 12;
