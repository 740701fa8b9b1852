import { intOrNull, plainField, text, textOrNull } from './store/fields';
import { record } from './store/record';

const USUAL_SCALE = 1.2;

/** The picture around an avatar. */
export interface AvatarFrameData {
  imageUrl: string;
  /** How much larger than the avatar the frame is. */
  scale: number;
}

export class AvatarFrameModel extends record(
  { kind: 'AvatarFrameModel', typeName: 'Avatar_Frame' },
  {
    imageUrl: text,
    name: textOrNull,
    rarity: intOrNull,
    description: textOrNull,
    scale: plainField((value) => typeof value === 'number', USUAL_SCALE),
  },
) {
  toFrameData(): AvatarFrameData {
    return { imageUrl: this.imageUrl, scale: this.scale > 0 ? this.scale : USUAL_SCALE };
  }
}
