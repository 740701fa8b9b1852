import { intOrNull, one, plainField, text, textOrNull } from './store/fields';
import { record } from './store/record';

const USUAL_TILE_SCALE = 2;

/** A picture behind a post or a chat, either filling the space or repeated as a tile. */
export class BackgroundModel extends record(
  { kind: 'BackgroundModel', typeName: 'Background' },
  {
    scaling: text,
    mediaItem: one('MediaItem'),
    scale: plainField((value) => typeof value === 'number', USUAL_TILE_SCALE),
    name: textOrNull,
    rarity: intOrNull,
  },
) {
  get isTiled(): boolean {
    return this.scaling === 'tile';
  }

  get displayScale(): number {
    if (!this.isTiled) return 1;
    return this.scale > 0 ? this.scale : USUAL_TILE_SCALE;
  }
}
