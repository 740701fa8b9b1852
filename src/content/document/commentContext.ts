/*
 * Maps a model to its comment context by its class, testing one after another, and throws for a
 * model of another class.
 */
import { EmberlitPost, Game, type StoreModel, User } from '@/models';
import type { ContentContext } from './vocabulary';

/** What a comment on something is written as. */
export function commentContextOf(resource: StoreModel): ContentContext {
  if (resource instanceof User) return 'user-comment';
  if (resource instanceof EmberlitPost) return 'emberlit-post-comment';
  if (resource instanceof Game) return 'game-comment';
  throw new TypeError("contentContext: The comment controller's model is an unknown type!");
}
