import type { ReactNode } from 'react';
import type { TextStyle } from 'react-native';
import type { AssetSource } from '@/ui/assets/assetSource';

/** The part of a text's style that can change in the middle of it. */
export type SpanStyle = Pick<
  TextStyle,
  | 'color'
  | 'backgroundColor'
  | 'fontFamily'
  | 'fontSize'
  | 'fontStyle'
  | 'textDecorationLine'
  | 'textShadowColor'
  | 'textShadowOffset'
  | 'textShadowRadius'
>;

export interface SpanProps {
  style: SpanStyle;
  /** Makes it a link. */
  onPress?: () => void;
  children: ReactNode;
}

export interface InlinePictureProps {
  source: AssetSource;
  alt: string;
  /** Of the square that it fills. */
  size: number;
  /** Of the text around it. */
  fontSize: number;
  isRound?: boolean;
  /** Between it and the letters before it. */
  spaceBefore?: number;
  onPress?: () => void;
}

/** How far the middle of a line lies above the line that letters stand on, in parts of their size. */
export const MIDDLE_OF_LINE = 0.329;
