import { text } from './store/fields';
import { record } from './store/record';

export class Theme extends record('Theme', { highlight: text }) {}
