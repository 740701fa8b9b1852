/*
 * Serves the requests about posts: reading, liking, poll votes, preparation progress, pins,
 * removal and view counts. Handlers mostly find their post through findPost, which answers 404 for
 * what the asker may not see, while removal and progress go through ownPost, which adds a check on
 * rights. The posts in call.world are changed in place, so a handler makes its change first and
 * builds the JSON afterwards, letting the reply carry the new values.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import { PREPARING } from '../site/due.ts';
import { askedFields } from '../site/fields.ts';
import { numberedPage } from '../site/paging.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { tell } from '../site/tell.ts';
import { permissionsOf } from '../world/games.ts';
import { userJson } from '../world/people.ts';
import { pollJson, vote } from '../world/polls.ts';
import { likeJson, type Post, postJson, postPageJson } from '../world/posts.ts';
import { countDeed } from '../world/quests.ts';

/**
 * Missing, hidden and removed posts end in the same 404, so the reply doesn't tell them apart.
 */
function findPost(call: ApiCall): Post {
  const { world, params, user } = call;
  const id = params.id ?? '';
  const post = id.startsWith('@')
    ? [...world.posts.values()].find(({ hash }) => hash === id.slice(1))
    : world.posts.get(Number(id));
  // A post that isn't active is shown to its author alone. With nobody signed in, user?.id is
  // undefined and matches no author.
  const visible = post && (post.status === 'active' || post.user_id === user?.id);
  // The removed test stands apart because an author passes the visible test even for a removed
  // post; without it their own removed posts would come back.
  if (!visible || post.status === 'removed') throw new SiteError(404);
  return post;
}

/** The post of the path, for those who may change it. */
export function ownPost(call: ApiCall): Post {
  const post = findPost(call);
  // A post without a game yields no permissions, which leaves its author as the one person let
  // through.
  const game = post.game_id ? call.world.games.get(post.game_id) : undefined;
  const perms = game ? permissionsOf(call.world, call.me, game) : [];
  const mayManage = perms.includes('all') || perms.includes('devlogs');
  // This 403 is reached just for posts the asker can see, since findPost has already thrown 404
  // for the rest.
  if (post.user_id !== call.me.id && !mayManage) throw new SiteError(403, { success: false });
  return post;
}

function like(call: ApiCall): JsonMap {
  const { world, me, now } = call;
  const post = findPost(call);
  // One id serves both the stored like and the notice about it, so the two can be matched.
  const id = world.newId();
  // The count, the deed and the notice depend on what add reports, so a like that isn't added
  // changes none of them, yet the call still answers success.
  if (world.postLikes.add(me.id, post.id, { id, added_on: now })) {
    post.like_count += 1;
    countDeed(world, me.id, 'like');
    tell(call, {
      user_id: post.user_id,
      type: 'post-like',
      added_on: now,
      from: { resource: 'User', id: me.id },
      to: { resource: 'Emberlit_Post', id: post.id },
      action: { resource: 'PostLike', id, model: () => likeJson(world, post, me) },
    });
  }
  return { success: true, emberlitPostLike: likeJson(world, post, me) };
}

function unlike(call: ApiCall): JsonMap {
  const post = findPost(call);
  // Lowering the count only when a like was really taken away keeps like_count in step with
  // postLikes when unlike is sent twice.
  if (call.world.postLikes.remove(call.me.id, post.id)) post.like_count -= 1;
  return { success: true };
}

/**
 * Polls live inside their posts, so the id in the path is a poll id and the posts are scanned for
 * it. The post is returned too, because castVote sends it back as the parent.
 */
function pollOf(call: ApiCall) {
  const post = [...call.world.posts.values()].find(({ poll }) => poll?.id === call.id());
  if (!post?.poll) throw new SiteError(404);
  return { post, poll: post.poll };
}

function castVote(call: ApiCall): JsonMap {
  const { world, me, now } = call;
  const { post, poll } = pollOf(call);
  // A refused vote is an ordinary reply with success false, not an error status.
  if (!vote(poll, me.id, Number(call.body.item_id), now)) return { success: false };
  return {
    success: true,
    poll: pollJson(poll, me),
    parent_resource: 'Emberlit_Post',
    parent_resource_model: postJson(world, post, me),
  };
}

/**
 * Progress is worked out from the clock at the time of asking; no work is measured. Were PREPARING
 * 4000, asking 1000 after the start would give floor(1000 * 100 / 4000) = 25. The reply turns to
 * complete once the post has no preparing value, which this method doesn't clear itself.
 */
function preparation(call: ApiCall): JsonMap {
  const { world, now, me } = call;
  const post = ownPost(call);
  if (!post.preparing) return { status: 'complete', post: postPageJson(world, post, me) };
  // The first request starts the clock and later ones keep that start; setting it each time would
  // hold progress at 0.
  post.preparing.started_on ??= now;
  const progress = Math.floor(((now - post.preparing.started_on) * 100) / PREPARING);
  return { status: 'progress', progress, post: postJson(world, post, me) };
}

const pinnable = ['Community_Channel', 'Game', 'User'];

function togglePin(call: ApiCall): JsonMap {
  const { kind = '', target = '' } = call.params;
  const post = findPost(call);
  if (!pinnable.includes(kind)) throw new SiteError(404);
  // A place holds one pin, as the key maps to a single post id. If 'Game/5' holds 12, toggling 12
  // clears it, while toggling 13 puts 13 in its place.
  const key = `${kind}/${target}`;
  const isPinned = call.world.pins.get(key) === post.id;
  if (isPinned) call.world.pins.delete(key);
  else call.world.pins.set(key, post.id);
  // isPinned was read before the change, hence the negation. It comes after the spread so that it
  // wins over a field of the same name.
  return { success: true, post: { ...postJson(call.world, post, call.me), is_pinned: !isPinned } };
}

export const postRoutes: Routes = {
  '/mobile/post/:id': (call) => {
    const post = findPost(call);
    return askedFields(call, { post: () => postPageJson(call.world, post, call.user) });
  },
  'GET /web/posts/article/:id': (call) => {
    const { article_content } = postPageJson(call.world, findPost(call), call.user) as JsonMap;
    return { article: article_content };
  },
  'POST /web/posts/like/:id': like,
  'POST /web/posts/unlike/:id': unlike,
  'GET /web/posts/likers/:id': (call) => {
    const likers = call.world.postLikes.ownersOf(findPost(call).id);
    const page = numberedPage(likers, call.query.get('page'), 20);
    // Ids without a user are dropped after the page is cut, so a page can hold fewer than 20
    // people.
    const users = page.flatMap((id) => call.world.users.get(id) ?? []);
    return { users: users.map((user) => userJson(call.world, user, call.user)) };
  },
  'GET /web/posts/supporters/:id': (call) => {
    // A missing or unreadable offset counts as 0; offset 40 gives entries 40 to 59.
    const start = Number(call.query.get('offset')) || 0;
    const ids = findPost(call).supporter_ids.slice(start, start + 20);
    const users = ids.flatMap((id) => call.world.users.get(id) ?? []);
    return { supporters: users.map((user) => userJson(call.world, user, call.user)) };
  },
  'POST /web/polls/vote/:id': castVote,
  'POST /web/polls/refresh/:id': (call) => ({ poll: pollJson(pollOf(call).poll, call.user) }),
  'GET /web/posts/manage/save-post-progress/:id': preparation,
  'POST /web/posts/manage/toggle-pin/:id/:kind/:target': togglePin,
  'POST /web/posts/manage/remove/:id': (call) => {
    // The post stays in the map and is merely marked, which is enough for findPost to answer 404
    // from then on.
    ownPost(call).status = 'removed';
    return { success: true };
  },
  '/tick/emberlit-post/:id': (call) => {
    findPost(call).view_count += 1;
    return { success: true };
  },
  '/tick/emberlit-post-video/:id': (call) => {
    // The id in this path is that of a video, so the videos of all posts are gathered and
    // searched.
    const videos = [...call.world.posts.values()].flatMap((post) => post.videos);
    const video = videos.find(({ id }) => id === call.id());
    if (!video) throw new SiteError(404);
    video.view_count += 1;
    return { success: true };
  },
};
