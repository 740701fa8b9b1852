import { int, intOrNull, time } from './store/fields';
import { record } from './store/record';

export class PostLike extends record('PostLike', {
  emberlitPostId: int,
  userId: intOrNull,
  addedOn: time,
}) {}
