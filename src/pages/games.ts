/*
 * Defines the routes for games, their posts, their followers and trophies, with a function to open
 * each. A game can be given as a loaded Ref or by its id; addresses carry the id, and the pages
 * get that alone after a reload. The list of posts is the exception, as its address is that of the
 * post in view.
 */
import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import type { EarnedTrophy } from '@/models/trophy';
import { type AddressArgs, defineRoute, idInAddress } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';
import type { FeedController } from '@/services/feeds/FeedController';
import { addressOfFeed } from './posts';

export interface GameTarget {
  id?: number;
  game?: Ref<Game>;
  /** How an address calls it. */
  slug?: string;
}
/**
 * The slug only fills its place in the path, so any non-empty text will do: { id: 12 } becomes
 * /games/game/12. An empty slug is skipped like a missing one.
 */
export const gameRoute = defineRoute<GameTarget>('game', {
  paths: ['/games/{slug}/{id:number}'],
  // The site finds the game by its id, whatever the path calls it.
  toAddress: ({ id, game, slug }) => ({
    slug: game?.peek().slug || slug || 'game',
    id: (id ?? game?.peek().id)?.toString(),
  }),
  // A slug without a readable id is refused, because the slug cannot find the game.
  fromAddress: ({ id, slug }: AddressArgs) =>
    idInAddress(id) ? { id: idInAddress(id), slug } : null,
});
export const openGamePage = (target: GameTarget) => pushRoute(gameRoute, target);

interface GamePostsArgs {
  game: Ref<Game>;
  feed: FeedController;
}
export const gamePostsRoute = defineRoute<GamePostsArgs>('game/posts', {
  ...addressOfFeed,
  allowSnapshot: false,
});
export const openGamePostsPage = (args: GamePostsArgs) => pushRoute(gamePostsRoute, args);

/**
 * Shares its target type with the game page but leaves out the slug, which its address does not
 * use.
 */
export const gameFollowersRoute = defineRoute<GameTarget>('game/follows', {
  toAddress: ({ id, game }) => ({ id: (id ?? game?.peek().id)?.toString() }),
  fromAddress: ({ id }: AddressArgs) => (idInAddress(id) ? { id: idInAddress(id) } : null),
});
export const openGameFollowersPage = (game: Ref<Game>) => pushRoute(gameFollowersRoute, { game });

/** A trophy of a game, or one of the site itself. */
export interface TrophyTarget {
  id: number;
  trophy?: EarnedTrophy;
  isGameTrophy: boolean;
}
export const trophyRoute = defineRoute<TrophyTarget>('trophy', {
  // The id alone does not tell the two kinds of trophy apart, so the address carries a flag: '1'
  // for a game's, left out for the site's. Reading it back, anything but '1' means the site.
  toAddress: ({ id, isGameTrophy }) => ({ id: String(id), game: isGameTrophy ? '1' : undefined }),
  fromAddress: ({ id, game }: AddressArgs) => ({ id: Number(id), isGameTrophy: game === '1' }),
});
export const openTrophyPage = (target: TrophyTarget) => pushRoute(trophyRoute, target);
