import { int, one, oneOrNull, text } from './store/fields';
import { record } from './store/record';

/** Someone was mentioned in a comment, a post, a game or a profile. */
export class Mention extends record('Mention', {
  user: one('User'),
  resource: text,
  resourceId: int,
  mentionedUser: one('User'),
  status: text,
  comment: oneOrNull('Comment'),
  emberlitPost: oneOrNull('EmberlitPost'),
}) {}
