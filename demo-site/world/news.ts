/*
 * Fills the world with starting notifications for the accounts 1, 2 and 3, out of records that are
 * already there, so people, posts, comments, trophies and the rest have to be added before it
 * runs. For each account it first stores the fixed entries that `once` collects, then a run of
 * random likes and follows, and last the comments that concern the account. A single clock runs
 * backwards through the first two steps and gives a time to whatever has none of its own.
 * Everything ends in `notify`, which hands out the id and drops what people did themselves. The
 * `model` functions run only when somebody reads a notification, so they show the records as that
 * viewer sees them then.
 */
import { commentJson } from './comments.ts';
import { communityJson } from './communities.ts';
import { Dice } from './dice.ts';
import { writeDocument } from './documents.ts';
import { gameJson } from './games.ts';
import type { World } from './index.ts';
import { type Notification, notify, notifyOfComment, type ResourceRef } from './notifications.ts';
import { type User, userJson } from './people.ts';
import { pollJson } from './polls.ts';
import { isPublic, type Post, postJson } from './posts.ts';
import { collaboratorJson, friendshipJson } from './relations.ts';
import { giftJson } from './shop.ts';
import { stickerJson } from './stickers.ts';
import { DAY, HOUR, MINUTE } from './times.ts';
import { achievementJson } from './trophies.ts';

/**
 * The notifications at the beginning: one of everything, and a good many likes and follows; for the
 * staff a list that takes long to scroll through.
 */
export function addNews(world: World, now: number) {
  for (const userId of [1, 3]) tellEverything(world, userId, now);
  // 800 takes the place of the default 36. With 3 to 400 minutes between two events, 800 steps
  // reach back at least 40 hours and at most about 222 days.
  tellEverything(world, 2, now, 800);
}

/**
 * The kind has to be spelled as `resourceJson` in notifications.ts compares it, such as
 * 'Emberlit_Post'; for a kind that it doesn't know, the reader gets null in place of the record.
 */
const ref = (resource: string, id: number): ResourceRef => ({ resource, id });

function tellEverything(world: World, userId: number, now: number, likesAndFollows = 36) {
  // Each account has dice of its own, named after its id, so that more draws for one account don't
  // shift what the others get.
  const dice = new Dice(`news ${userId}`);
  const me = world.users.get(userId);
  const posts = [...world.posts.values()].filter(isPublic);
  const mine = posts.filter((post) => post.user_id === userId);
  // An account without a public post borrows the first public post of the world, because `once`
  // and the likes need one to point to.
  const post = mine[0] ?? posts[0];
  // Without the account, or without a single public post, nothing is told at all.
  if (!me || !post) return;
  // Leaves out the accounts 1 to 3, so a random person is never the one who is told; `notify`
  // would drop such a row and the list would come out shorter. At least one other user has to
  // exist, since the picks are read at once.
  const others = [...world.users.values()].filter(({ id }) => id > 3);
  let minutes = 4;

  // Every call moves the shared counter on, so the times only go backwards. Draws of 10 and then
  // 100 give 14 and 114 minutes before `now`, as the counter starts at 4.
  const earlier = () => {
    minutes += dice.between(3, 400);
    return now - minutes * MINUTE;
  };
  const tell = ({ type, action, to, from, at }: Told) => {
    // What is older than ten hours counts as read one hour after it happened: an event of 12 hours
    // ago was seen 11 hours ago. The limit keeps that moment from lying in the future.
    const viewed_on = at < now - 10 * HOUR ? at + HOUR : undefined;
    notify(world, { user_id: userId, type, added_on: at, viewed_on, from, to, action });
  };

  // The order of the entries matters where they bring no time: those take theirs from the clock,
  // so a later entry becomes an older one.
  for (const [type, action, to, by, at] of once(world, me, post, now)) {
    // Undefined and null differ here. Undefined asks for a random person, while null stays null
    // and means that nobody did it.
    const from = by === undefined ? ref('User', dice.pick(others).id) : by;
    // Drawn even if the entry has its own time, so the clock moves on by one step per entry either
    // way.
    const time = earlier();
    tell({ type, action, to, from, at: at ?? time });
  }
  for (let i = 0; i < likesAndFollows; i++) {
    // Likes go to the account's own public posts, or to the borrowed post if there are none.
    const liked: Post = dice.pick(mine.length > 0 ? mine : [post]);
    const by = dice.pick(others);
    // The id of the like or the follow itself; `notify` takes another one for the notification.
    // Neither is stored as a record here, and `model` makes its JSON when it is asked for.
    const id = world.newId();
    const from = ref('User', by.id);
    // Roughly two likes to one follow: of 36 rounds about 23 are likes.
    if (dice.chance(0.65)) {
      // Nobody likes a post before it is there.
      const at = Math.max(earlier(), liked.added_on + 2 * MINUTE);
      const model = () => ({ id, emberlit_post_id: liked.id, user_id: by.id, added_on: at });
      const action = { ...ref('PostLike', id), model };
      // The time can be younger than the clock says. If the clock stands at 500 minutes ago and
      // the post is 60 minutes old, the like came 58 minutes ago.
      tell({ type: 'post-like', action, to: ref('Emberlit_Post', liked.id), from, at });
    } else {
      const model = () => ({ id, user_id: by.id, resource: 'User', resource_id: userId });
      const action = { ...ref('Subscription', id), model };
      // A follow has no post that it must come after, so the clock's time is taken as it is.
      tell({ type: 'user-follow', action, to: ref('User', userId), from, at: earlier() });
    }
  }
  // Read after `once` has run, because that adds a comment of its own for the mention.
  const comments = [...world.comments.values()];
  const onMine = comments.filter(
    (comment) => world.ownerOf(comment.resource, comment.resource_id)?.id === userId,
  );
  // Replies to something the account wrote. A comment without a parent finds nothing here and is
  // left out.
  const toMine = comments.filter(
    ({ parent_id }) => world.comments.get(parent_id)?.user_id === userId,
  );
  // At most 3 replies and 12 comments on the account's own things. `notifyOfComment` works out by
  // itself who is told, and puts the author of the parent before the owner.
  for (const comment of [...toMine.slice(0, 3), ...onMine.slice(0, 12)]) {
    const told = notifyOfComment(world, comment.id);
    // `told` is the very object that `notify` stored, so setting the field here changes the stored
    // notification. It is undefined where people commented on their own things. The limit is a
    // day, not the ten hours of `tell`.
    if (told && told.added_on < now - DAY) told.viewed_on = told.added_on + HOUR;
  }
}

/**
 * What differs from one event to the next; `tell` adds the account and works out when it was seen.
 */
interface Told extends Pick<Notification, 'type' | 'action' | 'to' | 'from'> {
  at: number;
}

/**
 * A tuple, read by position in `tellEverything`, so the order of the fields has to stay the same
 * in both places.
 */
type Entry = [
  type: string,
  action: Notification['action'],
  to: ResourceRef | null,
  /** Null where nobody did it: the site tells of trophies and quests by itself. */
  from?: ResourceRef | null,
  /** When it happened, where something else tells that too. */
  at?: number | null,
];

/** One notification of every kind that the site sends. */
function once(world: World, me: User, post: Post, now: number): Entry[] {
  // The first match in the order of the rows, or undefined. The rows are copied into an array
  // since they may be any iterable.
  const find = <T>(rows: Iterable<T>, test: (row: T) => boolean) => [...rows].find(test);
  const act = (
    resource: string,
    id: number,
    model: Notification['action']['model'],
  ): Notification['action'] => ({ resource, id, model });
  const entries: Entry[] = [];
  const toMe = ref('User', me.id);
  const toPost = ref('Emberlit_Post', post.id);
  // Falls back to the account itself, and is the account itself for user 3; the `post-add` entry
  // below is skipped in both cases.
  const creator = world.users.get(3) ?? me;

  // Only a friendship that this account asked for and the other side accepted, so the news comes
  // from `target_user_id`.
  const friendship = find(world.friendships.values(), (row) => {
    return row.user_id === me.id && row.accepted_on !== null;
  });
  if (friendship) {
    entries.push([
      'friendship-accept',
      act('UserFriendship', friendship.id, (viewer) => friendshipJson(world, friendship, viewer)),
      toMe,
      ref('User', friendship.target_user_id),
      friendship.accepted_on,
    ]);
  }
  const invite = find(world.collaborators.values(), (row) => row.user_id === me.id);
  if (invite) {
    // The inviter is left undefined, so `tellEverything` picks somebody.
    entries.push([
      'collaborator-invite',
      act('Collaborator', invite.id, (viewer) => collaboratorJson(world, invite, viewer)),
      ref(invite.resource, invite.resource_id),
      undefined,
      invite.added_on,
    ]);
  }
  // The post has to be older than two days because the comment below is dated two hours ago and
  // must come after it.
  const talkedOf = find(world.posts.values(), (row) => {
    return isPublic(row) && row.user_id !== me.id && row.added_on < now - 2 * DAY;
  });
  if (talkedOf) {
    // A real comment is added to the world, not just JSON for one. The writer is 4 + the account's
    // id, so accounts 1, 2 and 3 are mentioned by users 5, 6 and 7.
    const mentioned = world.addComment({
      resource: 'Emberlit_Post',
      resource_id: talkedOf.id,
      user_id: 4 + me.id,
      content: writeDocument(
        'emberlit-post-comment',
        `@${me.username} you have to see this!!`,
        now - 2 * HOUR,
      ),
      posted_on: now - 2 * HOUR,
    });
    const id = world.newId();
    entries.push([
      'mention',
      act('Mention', id, (viewer) => ({
        id,
        user: userJson(world, world.users.get(mentioned.user_id) ?? me, viewer),
        resource: 'Comment',
        resource_id: mentioned.id,
        mentioned_user: userJson(world, me, viewer),
        status: 'active',
        comment: commentJson(world, mentioned, viewer),
      })),
      ref('Emberlit_Post', mentioned.resource_id),
      ref('User', mentioned.user_id),
      mentioned.posted_on,
    ]);
  }
  // One round for a trophy of the site, which has null as its `game_id`, and one for a trophy of a
  // game. A round without a match adds nothing.
  for (const site of [true, false]) {
    const row = find(world.achievements.values(), ({ user_id, trophy_id }) => {
      return user_id === me.id && (world.trophies.get(trophy_id)?.game_id === null) === site;
    });
    if (!row) continue;
    const game = world.trophies.get(row.trophy_id)?.game_id;
    entries.push([
      site ? 'site-trophy-achieved' : 'game-trophy-achieved',
      act(site ? 'UserSiteTrophy' : 'UserGameTrophy', row.id, (v) =>
        achievementJson(world, row, v),
      ),
      game ? ref('Game', game) : toMe,
      null,
      row.logged_on,
    ]);
  }
  // Anybody's poll will do, as long as its end has passed; a draft without an end time is no
  // match.
  const ended = find(world.posts.values(), ({ poll }) =>
    Boolean(poll?.end_time && poll.end_time < now),
  );
  const { poll } = ended ?? {};
  if (ended && poll) {
    // The post stands as the sender and there is no target. `notify` compares senders of the kind
    // 'User' only, so this also reaches the post's author.
    entries.push([
      'poll-ended',
      act('Poll', poll.id, (v) => pollJson(poll, v)),
      null,
      ref('Emberlit_Post', ended.id),
      poll.end_time,
    ]);
  }
  const fresh = find(world.posts.values(), ({ user_id }) => user_id === creator.id);
  if (fresh && me !== creator) {
    // Stored like the others, but `isListed` keeps this type out of the list.
    entries.push([
      'post-add',
      act('Emberlit_Post', fresh.id, (v) => postJson(world, fresh, v)),
      fresh.game_id ? ref('Game', fresh.game_id) : toMe,
      ref('User', creator.id),
      fresh.added_on,
    ]);
  }
  const community = world.communities.get(201);
  if (community) {
    // Both entries below use this id; their kinds differ, so the pair of kind and id still tells
    // them apart.
    const id = world.newId();
    entries.push(
      [
        'post-featured-in-community',
        act('Community', id, (v) => ({
          id,
          emberlit_post_id: post.id,
          added_on: now - DAY,
          featured_on: now - HOUR,
          emberlit_post: postJson(world, post, v),
          community: communityJson(world, community, v),
          channel: null,
        })),
        ref('Community', community.id),
        ref('Community', community.id),
        now - HOUR,
      ],
      [
        'community-user-notification',
        act('CommunityUserNotification', id, (v) => ({
          id,
          type: 'posts/move',
          added_on: now - DAY,
          reason: 'It looks even better over here!',
          community: communityJson(world, community, v),
        })),
        toPost,
        ref('Community', community.id),
        now - DAY,
      ],
    );
  }
  const gift = find(world.gifts.values(), ({ to_user_id }) => to_user_id === me.id);
  if (gift) {
    entries.push([
      'shop-gift-received',
      act('Inventory_Shop_Gift', gift.id, (v) => giftJson(world, gift, v)),
      toMe,
      ref('User', gift.from_user_id),
      gift.added_on,
    ]);
  }
  const sticker = world.stickers.get(605);
  if (sticker && me.is_creator) {
    const id = world.newId();
    // Ends after the target: with neither sender nor time, it gets a random person and the clock's
    // time.
    entries.push([
      'charged-sticker',
      act('Sticker_Placement', id, (v) => ({
        id,
        position_x: 0.5,
        position_y: 0.5,
        rotation: 0.1,
        sticker: stickerJson(world, sticker, v),
        target_data: { host_user_id: me.id },
        is_charged: true,
      })),
      toPost,
    ]);
    entries.push([
      'creator-level-up',
      act('Creator_ExperienceLevel', 4, () => ({
        id: 4,
        level: 4,
        ability: 'sticker-pack',
        ability_display: 'Your own charge reward pack',
        added_on: now - 2 * DAY,
      })),
      toMe,
      null,
      now - 2 * DAY,
    ]);
  }
  const [frame] = world.avatarFrames.values();
  if (frame) {
    const id = world.newId();
    // Null for the sender, as nobody gave the frame, and no time, so the clock's is used.
    entries.push([
      'unlocked-avatar-frame',
      act('User_AvatarFrame', id, () => ({
        id,
        avatar_frame: frame,
        is_active: false,
        expires_on: null,
      })),
      toMe,
      null,
    ]);
  }
  const quest = [...world.quests.values()][0];
  if (quest) {
    const id = world.newId();
    entries.push([
      'quest-notification',
      act('QuestNotification', id, () => ({
        id,
        action: 'new-quest',
        title: 'A new quest is waiting for you',
        subtitle: quest.title,
        quest_id: quest.id,
        is_new: true,
        has_activity: false,
      })),
      toMe,
      null,
      quest.started_on,
    ]);
  }
  const thanks = world.newId();
  // Added without a condition. For user 3 the sender is the account itself, so `notify` drops it.
  entries.push([
    'supporter-message',
    act('SupporterAction', thanks, (v) => ({
      id: thanks,
      user: userJson(world, me, v),
      type: 'charged-sticker',
      added_on: now - DAY,
      resource_type: 'Emberlit_Post',
      resource: null,
      message: {
        id: thanks,
        from_user: userJson(world, creator, v),
        to_user: userJson(world, me, v),
        sent_on: now - HOUR,
        skipped_on: null,
        content: JSON.stringify({
          ...writeDocument(
            'supporter-message',
            'You put a **charged frog** on my gull post. I don’t have words. The gull does, but they’re rude. Thank you! 💛',
            now,
          ),
          hydration: [],
        }),
      },
    })),
    toMe,
    ref('User', creator.id),
    now - HOUR,
  ]);
  const game = [...world.games.values()].find(({ developer_id }) => developer_id === me.id);
  if (game) {
    const id = world.newId();
    entries.push([
      'game-follow',
      act('GameLibraryGame', id, (v) => ({
        id,
        user_id: 9,
        game_id: game.id,
        added_on: now - HOUR,
        game: gameJson(world, game, v),
      })),
      ref('Game', game.id),
      undefined,
      now - HOUR,
    ]);
    entries.push([
      'game-rating-add',
      act('GameRating', id, () => ({ id, game_id: game.id, rating: 1, posted_on: now, type: '' })),
      ref('Game', game.id),
    ]);
  }
  // Between 1 and 17 entries, depending on what the world holds for the account.
  return entries;
}
