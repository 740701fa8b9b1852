import { text } from './store/fields';
import { record } from './store/record';

/** One of the small labels that users choose for themselves. */
export class Dogtag extends record('Dogtag', { type: text, text }) {}
