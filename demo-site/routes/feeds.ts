/*
 * Builds the lists of posts: for you, following, profiles, communities, games, realms, likes,
 * search and recommendations. Each handler picks its posts and puts them in order, then hands the
 * whole list to feed, which moves a pinned post to the front, cuts out the page and converts it.
 * The lists are made afresh for each request, so paging depends on the order coming out the same
 * way again. Sorting happens in place, which is harmless because the handlers pass arrays of their
 * own.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import { scrolledPage } from '../site/paging.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { Dice } from '../world/dice.ts';
import { plainText } from '../world/documents.ts';
import { findUserByName } from '../world/people.ts';
import { isPublic, type Post, postJson } from '../world/posts.ts';
import { HOUR } from '../world/times.ts';

const publicPosts = ({ world }: ApiCall): Post[] => [...world.posts.values()].filter(isPublic);

/**
 * Sorts the given array itself and returns it, so pass a copy and not an array that is stored
 * somewhere.
 */
const newestFirst = (posts: Post[]) => posts.sort((a, b) => b.added_on - a.added_on);

/** Much liked and fresh first. */
const hottestFirst = (call: ApiCall, posts: Post[]) => {
  // Likes plus 5, divided by the age in hours plus 4, to the power of 1.5. A new post with 5 likes
  // has 10 / 8 = 1.25 and beats one of twelve hours with 59 likes, which has 64 / 64 = 1. The
  // added 5 lets posts without likes still be ranked by age.
  const heat = (post: Post) =>
    (post.like_count + 5) / ((call.now - post.added_on) / HOUR + 4) ** 1.5;
  return posts.sort((a, b) => heat(b) - heat(a));
};

/**
 * Turns an ordered list into one page of the reply. The pin is a key such as "User/12" in the
 * world's pins; a pinned post counts only if it is among the given posts, so a filter that drops
 * it also drops the pin.
 */
function feed(call: ApiCall, posts: Post[], pin?: string): JsonMap {
  const { world, user, body } = call;
  const pinnedId = pin && world.pins.get(pin);
  const pinned = posts.find(({ id }) => id === pinnedId);
  // Twelve posts if no usable number is sent, and at most fifty.
  const perPage = Math.min(50, Number(body.perPage) || 12);
  const inOrder = pinned ? [pinned, ...posts.filter((post) => post !== pinned)] : posts;
  const page = scrolledPage(call, inOrder, perPage);
  return {
    items: page.map(({ row: post, scroll_id }) => ({
      id: post.id,
      type: 'post-add',
      scroll_id,
      added_on: post.published_on ?? post.added_on,
      from_resource: 'User',
      from_resource_id: post.user_id,
      action_resource: 'Emberlit_Post',
      action_resource_id: post.id,
      action_resource_model: { ...postJson(world, post, user), is_pinned: post === pinned },
    })),
    posts: pinned && !body.scrollId ? [{ ...postJson(world, pinned, user), is_pinned: true }] : [],
    perPage,
  };
}

/** A lively mix that stays the same for every page of a visit: hot, shuffled a little, pictures first. */
function forYou(call: ApiCall): JsonMap {
  // The seed depends only on the user, so the same throws come again on the next page. Visitors
  // without an account share the seed with 0.
  const dice = new Dice(`for you ${call.user?.id ?? 0}`);
  const places = new Map<Post, number>();
  for (const [i, post] of hottestFirst(call, publicPosts(call)).entries()) {
    const looks = post.videos.length > 0 ? 8 : post.media.length > 0 ? 5 : 0;
    // A lower place comes earlier. A post with a film at position 10 and a throw of 3 lands at 10
    // - 8 + 3 = 5. The dice are not thrown for blocked posts, so a new block also shifts the
    // throws of the posts after it.
    if (!isBlocked(call, post)) places.set(post, i - looks + dice.between(0, 14));
  }
  const place = (post: Post) => places.get(post) ?? 0;
  return feed(
    call,
    [...places.keys()].sort((a, b) => place(a) - place(b)),
  );
}

/**
 * Looks in one direction only: whether the viewer has blocked the author. Nobody is blocked for a
 * visitor without an account.
 */
const isBlocked = ({ world, user }: ApiCall, post: Post) =>
  user !== undefined && world.userBlocks.has(user.id, post.user_id);

function following(call: ApiCall): JsonMap {
  const { world, me } = call;
  const posts = publicPosts(call).filter(
    (post) =>
      !isBlocked(call, post) &&
      (world.follows.has(me.id, post.user_id) ||
        (post.game_id !== null && world.gameFollows.has(me.id, post.game_id))),
  );
  return feed(call, newestFirst(posts));
}

function userFeed(call: ApiCall): JsonMap {
  const { world, params, user } = call;
  const id = params.id ?? '';
  const owner = id.startsWith('@')
    ? findUserByName(world, id.slice(1))
    : world.users.get(Number(id));
  if (!owner) throw new SiteError(404);
  if (call.query.get('tab') !== 'draft') {
    const posts = publicPosts(call).filter(
      (post) => post.user_id === owner.id && post.post_to_user_profile,
    );
    return feed(call, newestFirst(posts), `User/${owner.id}`);
  }
  // Compares the objects themselves, so call.user has to be the very record kept in the world. A
  // visitor without an account is refused too.
  if (owner !== user) throw new SiteError(403, { success: false });
  const drafts = [...world.posts.values()].filter(
    (post) => post.user_id === owner.id && post.status === 'draft',
  );
  return feed(call, newestFirst(drafts));
}

function communityFeed(call: ApiCall): JsonMap {
  const { world, params, query } = call;
  const community = [...world.communities.values()].find(({ path }) => path === params.path);
  if (!community) throw new SiteError(404);
  // The same parameter comes twice and its order matters: first the sort, then the channel title.
  // "new" followed by "featured" gives the featured posts, newest first.
  const [sort, title = 'all'] = query.getAll('channels[]');
  const channel = [...world.channels.values()].find(
    (row) => row.community_id === community.id && row.title === title,
  );
  // "all" and "featured" work without a channel of that name. Any other title that matches no
  // channel gives an empty feed, not an error.
  const posts = publicPosts(call).filter(({ communities }) =>
    communities.some(
      (placement) =>
        placement.community_id === community.id &&
        (title === 'all' ||
          (title === 'featured' ? placement.featured_on : placement.channel_id === channel?.id)),
    ),
  );
  // Everything but "new", even a missing sort, means hottest first.
  const sorted = sort === 'new' ? newestFirst(posts) : hottestFirst(call, posts);
  return feed(call, sorted, channel && `Community_Channel/${channel.id}`);
}

function findPosts(call: ApiCall, query: string): Post[] {
  const wanted = query.toLowerCase().trim();
  // An empty text would be contained in every post, so it has to end here.
  if (!wanted) return [];
  const { world } = call;
  return hottestFirst(
    call,
    publicPosts(call).filter((post) => {
      const author = world.users.get(post.user_id);
      const game = post.game_id ? world.games.get(post.game_id)?.title : '';
      // The line breaks keep a phrase from matching across the end of one text and the start of
      // the next. Missing names become empty lines.
      const text = [plainText(post.lead), author?.display_name, author?.username, game].join('\n');
      return text.toLowerCase().includes(wanted);
    }),
  );
}

function recommendations(call: ApiCall): JsonMap {
  const { world } = call;
  const post = world.posts.get(call.id());
  if (!post) throw new SiteError(404);
  // The same game counts 3, the same author 2 and each shared realm 1, so game plus one realm (4)
  // beats author plus one realm (3). Posts without a game do not count as sharing one.
  const likeness = (other: Post) =>
    Number(other.user_id === post.user_id) * 2 +
    Number(other.game_id !== null && other.game_id === post.game_id) * 3 +
    other.realm_ids.filter((id) => post.realm_ids.includes(id)).length;
  const others = hottestFirst(call, publicPosts(call)).filter((other) => other !== post);
  return feed(
    call,
    others.sort((a, b) => likeness(b) - likeness(a)),
  );
}

export const feedRoutes: Routes = {
  '/web/posts/for-you': forYou,
  '/web/dash/activity/activity': following,
  '/web/dash/activity/more/activity': following,
  '/web/posts/fetch/user/:id': userFeed,
  '/web/posts/fetch/community/:path': communityFeed,
  '/web/posts/recommendations/:id': recommendations,
  '/web/posts/fetch/search/:query': (call) => feed(call, findPosts(call, call.params.query ?? '')),
  '/web/posts/fetch/game/:id': (call) => {
    const id = call.id();
    if (!call.world.games.has(id)) throw new SiteError(404);
    const posts = publicPosts(call).filter((post) => post.game_id === id);
    return feed(call, newestFirst(posts), `Game/${id}`);
  },
  '/web/posts/fetch/user-likes/:id': (call) => {
    // Keeps the order that targetsOf gives. Likes of posts that are gone are skipped, and posts
    // that are no longer public are filtered out.
    const liked = call.world.postLikes.targetsOf(call.id());
    const posts = liked.flatMap((id) => call.world.posts.get(id) ?? []);
    return feed(call, posts.filter(isPublic));
  },
  '/web/posts/fetch/realm/:path': (call) => {
    const realm = [...call.world.realms.values()].find(({ path }) => path === call.params.path);
    if (!realm) throw new SiteError(404);
    const posts = publicPosts(call).filter((post) => post.realm_ids.includes(realm.id));
    return feed(call, hottestFirst(call, posts));
  },
};
