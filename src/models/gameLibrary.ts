import { int, one, text } from './store/fields';
import { record } from './store/record';

/** A game in someone's library, which they follow. */
export class GameLibraryGame extends record('GameLibraryGame', {
  userId: int,
  gameId: int,
  /** In milliseconds, as it was sent. */
  addedOn: int,
  game: one('Game'),
}) {}

export class GameRating extends record('GameRating', {
  gameId: int,
  rating: int,
  /** In milliseconds, as it was sent. */
  postedOn: int,
  type: text,
}) {}
