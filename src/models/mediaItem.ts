import { many, text } from './store/fields';
import { record } from './store/record';

export class MediaItem extends record('MediaItem', { type: text, supporters: many('User') }) {}
