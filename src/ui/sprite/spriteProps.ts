import type { StyleProp, ViewStyle } from 'react-native';
import type { SpritePlayer, SpriteSequence } from './SpritePlayer';

export interface SpriteProps {
  sequence: SpriteSequence;
  /** Keeps it in step with other sprites; without one it plays for itself. */
  player?: SpritePlayer;
  /** Its side; without one it fills the view around it. */
  size?: number;
  /** Where the frames stand in a box of another shape. */
  align?: 'center' | 'bottom left' | 'top right';
  style?: StyleProp<ViewStyle>;
}
