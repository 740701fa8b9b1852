import { time } from './store/fields';
import { record } from './store/record';

/** The user asked for their account to be removed. */
export class PurgeRequest extends record('PurgeRequest', { addedOn: time }) {}
