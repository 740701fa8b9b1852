/*
 * Reads, writes and moderates comments on posts, games and member pages. Threads are one level
 * deep: a top comment has `parent_id` 0, and every reply written here points to a top comment.
 * `write` checks the target, the text and the writer's rights before it stores anything, and only
 * then counts the deed and sends notifications. Pinning and removing share `mayModerate`, which
 * combines ownership, permissions and staff level.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import { numberedPage } from '../site/paging.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { announce, tell } from '../site/tell.ts';
import {
  type Comment,
  type CommentTarget,
  commentJson,
  commentVoteJson,
  commentWithContainerJson,
  likesOf,
} from '../world/comments.ts';
import { communityPerms } from '../world/communities.ts';
import { mentionedNames, plainText, readDocument } from '../world/documents.ts';
import { permissionsOf } from '../world/games.ts';
import { notifyOfComment } from '../world/notifications.ts';
import { findUserByName, type User, userJson } from '../world/people.ts';
import { postJson } from '../world/posts.ts';
import { countDeed } from '../world/quests.ts';
import { collaboratorJson } from '../world/relations.ts';
import { usersJson } from './users.ts';

const PER_PAGE = 15;
const MOST_CHARACTERS = 5000;
/** Comments with these words wait for a moderator before others see them. */
const SUSPICIOUS = /free gems/i;

const capabilities = [
  'text-bold',
  'text-italics',
  'text-link',
  'text-code',
  'text-strike',
  'custom-link',
  'media',
  'code-block',
  'blockquote',
  'emoji',
  'list',
  'hr',
  'spoiler',
  'tag',
  'mention',
  'gif',
];

function findComment(call: ApiCall): Comment {
  const comment = call.world.comments.get(call.id());
  if (!comment) throw new SiteError(404);
  return comment;
}

/**
 * Checks both that the kind can carry comments and that the thing exists. As a type guard it also
 * lets the callers use `resource` as a `CommentTarget`.
 */
function isTarget({ world }: ApiCall, resource: string, id: number): resource is CommentTarget {
  if (resource === 'Emberlit_Post') return world.posts.has(id);
  return resource === 'Game' ? world.games.has(id) : resource === 'User' && world.users.has(id);
}

/**
 * Takes the call first and returns a function, so it can be handed straight to `map`. The viewer
 * may be absent.
 */
const json = (call: ApiCall) => (comment: Comment) => commentJson(call.world, comment, call.user);

function list(call: ApiCall): JsonMap {
  const { world, params, query, user } = call;
  const { resource = '', sort } = params;
  const id = call.id();
  // Must come before the lookups below, which rely on a known kind of resource.
  if (!isTarget(call, resource, id)) throw new SiteError(404);
  const all = world.commentsOn(resource, id);
  const pinnedFirst = (a: Comment, b: Comment) => Number(b.is_pinned) - Number(a.is_pinned);
  const newest = (a: Comment, b: Comment) => b.posted_on - a.posted_on;
  // `filter` makes a new array, so the sort below doesn't reorder the list that `commentsOn`
  // returned.
  let parents = all.filter(({ parent_id }) => parent_id === 0);
  // Without a signed-in user nothing matches and the list is empty.
  if (sort === 'you') parents = parents.filter(({ user_id }) => user_id === user?.id);
  // Each comparison decides only when the one before gives 0. Under `hot`, two unpinned comments
  // with three likes each fall through to the newer one first; other sorts skip the likes.
  parents.sort(
    (a, b) => pinnedFirst(a, b) || (sort === 'hot' ? likesOf(b) - likesOf(a) : 0) || newest(a, b),
  );
  // `scroll_id` is a posting time. Pinned comments are left out when scrolling, since they already
  // lead the first page and could otherwise turn up again. Without it the page number counts.
  const before = Number(query.get('scroll_id'));
  const page = before
    ? parents.filter((row) => !row.is_pinned && row.posted_on < before).slice(0, PER_PAGE)
    : numberedPage(parents, query.get('page'), PER_PAGE);
  const owner = world.ownerOf(resource, id);
  // Collaborators who haven't accepted yet are not shown.
  const staff = [...world.collaborators.values()].filter(
    (row) => row.resource === resource && row.resource_id === id && row.accepted_on,
  );
  // Replies come as one flat list for the parents on this page only. `count` includes replies,
  // while `parentCount` covers the top comments after the `you` filter.
  return {
    comments: page.map(json(call)),
    childComments: page.flatMap((parent) => world.repliesTo(parent)).map(json(call)),
    count: all.length,
    parentCount: parents.length,
    perPage: PER_PAGE,
    resourceOwner: owner ? userJson(world, owner, user) : null,
    collaborators: staff.map((row) => collaboratorJson(world, row, user)),
  };
}

function thread(call: ApiCall): JsonMap {
  const comment = findComment(call);
  // Works from any comment of the thread. A top comment has no parent to find and stands for
  // itself.
  const parent = call.world.comments.get(comment.parent_id) ?? comment;
  return { parent: json(call)(parent), children: call.world.repliesTo(parent).map(json(call)) };
}

function write(call: ApiCall): JsonMap {
  const { world, me, now, body } = call;
  const resource = call.text('resource');
  const resource_id = Number(body.resource_id);
  const content = readDocument(body.comment_content);
  if (!isTarget(call, resource, resource_id)) throw new SiteError(404);
  if (!content || content.content.length === 0) {
    return { success: false, errors: { comment_content: true } };
  }
  // Measured on the plain text, so formatting doesn't use up the limit.
  if (plainText(content).length > MOST_CHARACTERS)
    return { success: false, errors: { length: true } };
  // A missing or unknown `parent_id` finds nothing, and the comment becomes a top one.
  const parent = world.comments.get(Number(body.parent_id));
  if (!mayWrite(call, resource, resource_id, parent)) throw new SiteError(403, { success: false });
  // Answering comment 12, which itself hangs below 7, stores 7 as the parent. A suspicious text
  // gets status 2 instead of 1.
  const comment = world.addComment({
    resource,
    resource_id,
    user_id: me.id,
    content,
    posted_on: now,
    status: SUSPICIOUS.test(plainText(content)) ? 2 : 1,
    // Replies to a reply hang below the same parent.
    parent_id: parent ? parent.parent_id || parent.id : 0,
  });
  countDeed(world, me.id, 'comment');
  // The comment has to be stored by now, because it is passed on by its id.
  announce(call, notifyOfComment(world, comment.id));
  for (const name of mentionedNames(content)) tellOfMention(call, comment, name);
  return { success: true, comment: json(call)(comment) };
}

/**
 * Refuses when the owner of the page or the writer of the parent comment has blocked this member.
 * On a post, its own `can_comment` for this viewer must hold too; games and member pages have no
 * such further test.
 */
function mayWrite({ world, me }: ApiCall, resource: string, id: number, parent?: Comment) {
  const hosts = [world.ownerOf(resource, id)?.id, parent?.user_id];
  if (hosts.some((host) => host !== undefined && world.userBlocks.has(host, me.id))) return false;
  const post = resource === 'Emberlit_Post' && world.posts.get(id);
  return !post || postJson(world, post, me).can_comment === true;
}

/** Whether somebody wants to hear of it when another person mentions them. */
function hearsOfMentions({ world, me }: ApiCall, { id, settings }: User): boolean {
  // Setting 2 silences mentions, 0 lets through only people they follow or have a friendship of 3
  // with, and any other value, even an unset one, lets everybody through. `areApart` overrules
  // them all.
  if (world.areApart(id, me.id) || settings.mentions_setting === 2) return false;
  const isKnown = world.follows.has(id, me.id) || world.friendshipOf(me.id, id) === 3;
  return settings.mentions_setting !== 0 || isKnown;
}

function tellOfMention(call: ApiCall, comment: Comment, name: string) {
  const { world, me, now } = call;
  const mentioned = findUserByName(world, name);
  // A name that belongs to nobody is passed over quietly; the comment stays as written.
  if (!mentioned || !hearsOfMentions(call, mentioned)) return;
  const id = world.newId();
  tell(call, {
    user_id: mentioned.id,
    type: 'mention',
    added_on: now,
    from: { resource: 'User', id: me.id },
    to: { resource: comment.resource, id: comment.resource_id },
    action: {
      resource: 'Mention',
      id,
      // A function, because the users and the comment are rendered for whoever looks. The id is
      // drawn outside it, so each rendering carries the same one.
      model: (viewer) => ({
        id,
        user: userJson(world, me, viewer),
        resource: 'Comment',
        resource_id: comment.id,
        mentioned_user: userJson(world, mentioned, viewer),
        status: 'active',
        comment: commentJson(world, comment, viewer),
      }),
    },
  });
}

function edit(call: ApiCall): JsonMap {
  const comment = findComment(call);
  const content = readDocument(call.body.comment_content);
  // Only the writer may edit; moderators can pin or remove but not change the words.
  if (comment.user_id !== call.me.id) throw new SiteError(403, { success: false });
  if (!content) return { success: false, errors: { comment_content: true } };
  comment.content = content;
  comment.modified_on = call.now;
  return { success: true, comment: json(call)(comment) };
}

/** What somebody may do with the comments there, by what they look after. */
function permissionsOn({ world, me }: ApiCall, { resource, resource_id }: Comment): string[] {
  // A comment on a game counts that game's permissions. One on a post counts those of the post's
  // game, if any, together with those of all its communities.
  const post = resource === 'Emberlit_Post' ? world.posts.get(resource_id) : undefined;
  const game = world.games.get(resource === 'Game' ? resource_id : (post?.game_id ?? 0));
  const communities = (post?.communities ?? []).flatMap(({ community_id }) => {
    const community = world.communities.get(community_id);
    return community ? communityPerms(world, me, community) : [];
  });
  return [...(game ? permissionsOf(world, me, game) : []), ...communities];
}

/**
 * Any one of three is enough: owning the page, holding `all` or one of the given `kinds`, or a
 * permission level of at least 3.
 */
function mayModerate(call: ApiCall, comment: Comment, kinds: string[]): boolean {
  const { world, me } = call;
  const owner = world.ownerOf(comment.resource, comment.resource_id);
  const helps = permissionsOn(call, comment).some((it) => it === 'all' || kinds.includes(it));
  return owner === me || helps || me.permission_level >= 3;
}

function vote(call: ApiCall): JsonMap {
  const { world, me, now, params } = call;
  const comment = findComment(call);
  const value = Number(params.vote);
  if (value !== 0 && value !== 1) throw new SiteError(400, { success: false });
  // Votes are keyed by member, so voting again replaces the old vote. A 0 is stored as well, while
  // the remove route deletes the entry.
  comment.votes.set(me.id, { id: world.newId(), vote: value, posted_on: now });
  return {
    success: true,
    commentVote: commentVoteJson(comment, me),
    comment: json(call)(comment),
  };
}

export const commentRoutes: Routes = {
  'GET /comments/:resource/:id/:sort': list,
  'GET /comments/get-thread/:id': thread,
  'GET /comments/get-comment/:id': (call) => ({
    comment: commentWithContainerJson(call.world, findComment(call), call.user),
  }),
  'GET /comments/save': () => ({
    lengthLimit: MOST_CHARACTERS,
    contentCapabilities: capabilities,
  }),
  'GET /comments/save/:id': () => ({
    lengthLimit: MOST_CHARACTERS,
    contentCapabilities: capabilities,
  }),
  'POST /comments/save': write,
  'POST /comments/save/:id': edit,
  'POST /comments/remove/:id': (call) => {
    const comment = findComment(call);
    // Writers may remove their own comments. Helpers need either of the two permissions, so
    // community moderators can remove too.
    if (
      comment.user_id !== call.me.id &&
      !mayModerate(call, comment, ['comments', 'community-comments'])
    ) {
      throw new SiteError(403, { success: false });
    }
    call.world.removeComment(comment);
    return { success: true };
  },
  'POST /comments/pin/:id': (call) => {
    const comment = findComment(call);
    // Stricter than removing: `community-comments` isn't enough here, and having written the
    // comment gives no right to pin it.
    if (!mayModerate(call, comment, ['comments'])) throw new SiteError(403, { success: false });
    // The same request pins and unpins.
    comment.is_pinned = !comment.is_pinned;
    return { success: true, comment: json(call)(comment) };
  },
  'POST /comments/votes/add/:id/:vote': vote,
  'POST /comments/votes/remove/:id': (call) => {
    const comment = findComment(call);
    comment.votes.delete(call.me.id);
    return { success: true, comment: json(call)(comment) };
  },
  'GET /comments/likers/:id': (call) => {
    // Stored votes of 0 are not likes and are dropped before paging, so each page but the last
    // holds a full twenty.
    const votes = [...findComment(call).votes].filter(([, { vote: value }]) => value === 1);
    const ids = votes.map(([id]) => id);
    return { users: usersJson(call, numberedPage(ids, call.query.get('page'), 20)) };
  },
  'POST /comments/subscriptions/add/:id': (call) => {
    const { world, me, now } = call;
    const comment = findComment(call);
    const found = world.subscriptionTo(me.id, 'Comment', comment.id);
    const id = world.newId();
    const subscription = { id, user_id: me.id, resource: 'Comment', resource_id: comment.id };
    // Subscribing twice keeps the first subscription and returns it; the new id is then simply not
    // used.
    if (!found) world.subscriptions.set(id, { ...subscription, type: 'comment', created_on: now });
    return { success: true, subscription: found ?? world.subscriptions.get(id) };
  },
  'POST /comments/subscriptions/remove/:id': (call) => {
    // The id here is the subscription's, not the comment's. Somebody else's subscription gives the
    // same 404 as an unknown one.
    if (call.world.subscriptions.get(call.id())?.user_id !== call.me.id) throw new SiteError(404);
    call.world.subscriptions.delete(call.id());
    return { success: true };
  },
};
