/*
 * Keeps all the data of the demo site in memory and fills it in a fixed order. The World holds
 * maps of rows and sets of links, with methods that search them by scanning or by composite string
 * keys. Comments are the exception to plain maps: they must go in and out through addComment and
 * removeComment, which keep the rows, the index by target and the target's count in step.
 * createWorld calls one filler after another, and later ones read what earlier ones stored.
 */
import type { JsonMap } from '../site/requests.ts';
import { addPosts } from './addPosts.ts';
import { type AuditEntry, addAuditLogs } from './auditLog.ts';
import { addChats, type ChatInvite, type ChatRoom, chatInviteJson } from './chat.ts';
import { type Comment, ownerOf } from './comments.ts';
import { addCommunities, type Channel, type Community } from './communities.ts';
import { addCommunityStaff } from './communityStaff.ts';
import { customButtons } from './customButtons.ts';
import { addDiscussions } from './discussions.ts';
import type { Hydrators } from './documents.ts';
import { addEmojiGroups, type EmojiGroup } from './emojis.ts';
import { addEncounters } from './encounters.ts';
import { addGames, type Game } from './games.ts';
import { Links } from './links.ts';
import { addNews } from './news.ts';
import type { Notification } from './notifications.ts';
import { addOpenGroups } from './openGroups.ts';
import { addPeople, findUserByName, type User, userJson } from './people.ts';
import { drawnPicture, drawnUrl, type Picture, pictureJson, resetPictureIds } from './pictures.ts';
import type { Post } from './posts.ts';
import { addQuests, type Quest, type QuestProgress } from './quests.ts';
import { addRealms, type Realm } from './realms.ts';
import { type Collaborator, type Friendship, friendshipState } from './relations.ts';
import { addProducts, addShop, type Gift, type Sale, type ShopSection } from './shop.ts';
import { addSmallPlaces } from './smallPlaces.ts';
import { type Standing, standingOf } from './standings.ts';
import {
  addFavourite,
  addStickers,
  type Emoji,
  type OwnedPack,
  type Sticker,
  type StickerCounts,
  type StickerPack,
  stickerJson,
} from './stickers.ts';
import { addSupport, type Support, type Thanks } from './supporters.ts';
import { addTies } from './ties.ts';
import type { Achievement, Trophy } from './trophies.ts';
import { addTrophies } from './trophies.ts';

/**
 * A Map keeps the order in which rows were added, and the methods that scan for a match or take
 * the first few depend on it.
 */
type Rows<Row> = Map<number, Row>;

/** The one consistent state behind every answer: plain rows, linked by id. */
export class World {
  readonly users: Rows<User> = new Map();
  readonly passwords: Rows<string> = new Map();
  readonly loginFailures = new Map<string, number>();
  /** By user id; made when it is first asked for. */
  readonly standings: Rows<Standing> = new Map();
  /** Files that people sent in, by the name under which they are served. */
  readonly uploads = new Map<string, { type: string; data: Buffer }>();

  readonly games: Rows<Game> = new Map();
  readonly communities: Rows<Community> = new Map();
  readonly channels: Rows<Channel> = new Map();
  readonly realms: Rows<Realm> = new Map();
  readonly posts: Rows<Post> = new Map();
  readonly comments: Rows<Comment> = new Map();
  readonly notifications: Rows<Notification> = new Map();
  /** Pictures inside texts. */
  readonly mediaItems: Rows<Picture> = new Map();

  readonly chatRooms: Rows<ChatRoom> = new Map();
  readonly chatInvites: Rows<ChatInvite> = new Map();

  readonly stickers: Rows<Sticker> = new Map();
  readonly stickerPacks: Rows<StickerPack> = new Map();
  readonly emojis: Rows<Emoji> = new Map();
  readonly emojiGroups: EmojiGroup[] = [];
  /** By user, the last one first. */
  readonly recentEmojis: Rows<number[]> = new Map();
  readonly avatarFrames: Rows<JsonMap> = new Map();
  readonly backgrounds: Rows<JsonMap> = new Map();
  readonly sales: Rows<Sale> = new Map();
  readonly shopSections: ShopSection[] = [];
  readonly gifts: Rows<Gift> = new Map();
  readonly quests: Rows<Quest> = new Map();
  readonly questProgress = new Map<string, QuestProgress>();
  readonly trophies: Rows<Trophy> = new Map();
  readonly achievements: Rows<Achievement> = new Map();

  readonly friendships: Rows<Friendship> = new Map();
  readonly collaborators: Rows<Collaborator> = new Map();
  /**
   * In these links the person comes first and the other side second, as in
   * `gameFollows.has(viewer.id, game.id)`. Swapping the two raises no type error, since both are
   * plain numbers. The value is a time unless the type says otherwise.
   */
  readonly follows = new Links();
  readonly userBlocks = new Links();
  readonly gameFollows = new Links();
  readonly realmFollows = new Links();
  readonly memberships = new Links();
  readonly favouriteLoops = new Links();
  readonly postLikes = new Links<{ id: number; added_on: number }>();
  /** The owners of each shop product, by "type/id". */
  readonly possessions = new Map<string, Set<number>>();
  /** The sticker packs that wait to be opened: of those one can have several. */
  readonly ownedPacks: Rows<OwnedPack> = new Map();
  /**
   * The time at which somebody's copy of a product ends, by "user/type/id"; most are theirs for
   * good.
   */
  readonly loans = new Map<string, number>();
  /** How many of each sticker somebody has; and how many they have placed. */
  readonly stickerStock = new Links<{ count: number }>();
  readonly stickersPlaced = new Links<{ count: number }>();
  readonly communityBlocks: Rows<JsonMap & { id: number; resource_id: number }> = new Map();
  readonly support: Rows<Support> = new Map();
  /** By creator: the words for everybody, and when they last went out. */
  readonly thanksTemplates: Rows<Thanks> = new Map();
  readonly thankedOn: Rows<number> = new Map();
  readonly auditLog: AuditEntry[] = [];
  /** The post that somebody fixed to the top of a place, by "kind/id". */
  readonly pins = new Map<string, number>();
  /** The stickers on the pictures and polls of posts, by "kind/id". */
  readonly partStickers = new Map<string, StickerCounts>();
  /** Where people put their stickers, by "kind/id" of what they put them on. */
  readonly placements = new Map<string, (JsonMap & { sticker_id: number })[]>();
  readonly subscriptions: Rows<JsonMap & { id: number; user_id: number }> = new Map();

  /**
   * Turns a reference inside a text into the data to show for it, by the kind of reference. The
   * functions look rows up when they are called, so a text may be written before the thing it
   * mentions exists. Sources are strings, hence the conversion to a number before a lookup by id.
   */
  readonly hydrators: Hydrators = {
    username: (source, viewer) => {
      const user = findUserByName(this, source);
      return user ? userJson(this, user, viewer) : null;
    },
    'media-item-id': (source) => pictureJson(this.mediaItems.get(Number(source))),
    'emoji-id': (source) => ({ ...this.emojis.get(Number(source)) }),
    // Any song will do.
    'soundcloud-track-url': (source) => ({ id: 293, url: source }),
    'chat-invite': (source, viewer) => {
      const invite = this.chatInvites.get(Number(source));
      return invite ? chatInviteJson(this, invite, viewer) : null;
    },
    'custom-button-id': (source) => {
      const button = customButtons[source];
      return button
        ? { id: source, text: button.text, image_url: drawnUrl(`stickers/${button.figure}`, 200) }
        : null;
    },
    'sticker-id': (source, viewer) => {
      const sticker = this.stickers.get(Number(source));
      return sticker ? stickerJson(this, sticker, viewer) : null;
    },
  };

  /**
   * One counter serves every kind of record, starting at 100,001. The low ids that fillers hand
   * out themselves, such as 501 for the first game, therefore stay clear of it.
   */
  #lastId = 100_000;

  newId(): number {
    return ++this.#lastId;
  }

  /**
   * Inside the method the bare name means the imported function, so this does not call itself.
   */
  ownerOf(resource: string, id: number): User | undefined {
    return ownerOf(this, resource, id);
  }

  /** Everybody has used a few before. */
  recentEmojisOf(userId: number): number[] {
    // The first five emojis stand in only when there is no entry for the user; an empty list that
    // was stored is returned as it is.
    return this.recentEmojis.get(userId) ?? [...this.emojis.keys()].slice(0, 5);
  }

  /** Whether one of two people has blocked the other. */
  areApart(a: number, b: number): boolean {
    return this.userBlocks.has(a, b) || this.userBlocks.has(b, a);
  }

  /**
   * A block without an end has `expires_on` null and holds for good. One that ends exactly at
   * `now` is already over. Somebody may have several blocks in a community, and one that still
   * runs is enough.
   */
  isBlockedIn(communityId: number, userId: number, now: number): boolean {
    return [...this.communityBlocks.values()].some(
      ({ resource_id, user_id, expires_on }) =>
        resource_id === communityId &&
        user_id === userId &&
        (expires_on === null || Number(expires_on) > now),
    );
  }

  /** How two people stand, as the second of them sees it. */
  friendshipOf(userId: number, viewerId: number): number {
    return friendshipState(this.findFriendship(userId, viewerId), viewerId);
  }

  /**
   * A friendship is stored once, with the one who asked as `user_id`, so both directions have to
   * be tried. The order of the arguments makes no difference.
   */
  findFriendship(a: number, b: number): Friendship | undefined {
    return [...this.friendships.values()].find(
      ({ user_id, target_user_id }) =>
        (user_id === a && target_user_id === b) || (user_id === b && target_user_id === a),
    );
  }

  /**
   * Sticker packs are looked up among the rows of `ownedPacks`, everything else in the sets of
   * `possessions`. A pack counts as owned only while such a row is there.
   */
  owns(userId: number, type: string, id: number): boolean {
    if (type === 'Sticker_Pack') return this.packsOf(userId).some((pack) => pack.pack_id === id);
    return this.possessions.get(`${type}/${id}`)?.has(userId) ?? false;
  }

  /**
   * Giving the same pack twice makes two rows, each with its own id, because somebody can hold
   * several. Any other product goes into a set, where a second gift of it changes nothing. The
   * time of a pack is the real clock, not the `now` with which the world was made.
   */
  give(userId: number, type: string, id: number) {
    if (type === 'Sticker_Pack') {
      const pack = { id: this.newId(), user_id: userId, pack_id: id, added_on: Date.now() };
      this.ownedPacks.set(pack.id, pack);
      return;
    }
    const key = `${type}/${id}`;
    const owners = this.possessions.get(key) ?? new Set<number>();
    this.possessions.set(key, owners.add(userId));
  }

  packsOf(userId: number): OwnedPack[] {
    return [...this.ownedPacks.values()].filter(({ user_id }) => user_id === userId);
  }

  placedCount(userId: number, stickerId: number): number {
    return this.stickersPlaced.get(userId, stickerId)?.count ?? 0;
  }

  subscriptionTo(userId: number, resource: string, id: number): JsonMap | undefined {
    return [...this.subscriptions.values()].find(
      (row) => row.user_id === userId && row.resource === resource && row.resource_id === id,
    );
  }

  /**
   * Only the direct replies. removeComment reaches the deeper ones by calling itself for each of
   * them.
   */
  repliesTo(comment: Comment): Comment[] {
    return this.commentsOn(comment.resource, comment.resource_id).filter(
      ({ parent_id }) => parent_id === comment.id,
    );
  }

  /**
   * The same comment objects as in `comments`, grouped under keys such as `Game/501`, so that a
   * page need not scan every comment. A comment stored in only one of the two would be missing
   * from either the page or the lookup by id.
   */
  readonly #commentsByTarget = new Map<string, Comment[]>();

  /** In the order in which they were written. */
  commentsOn(resource: string, id: number): Comment[] {
    return this.#commentsByTarget.get(`${resource}/${id}`) ?? [];
  }

  /**
   * The given parts override the defaults, so a filler can set its own `parent_id`, `status` or
   * votes. The time is rounded down after that, which keeps fractions out of it. Each comment gets
   * new maps, so votes and reactions are never shared between two comments.
   */
  addComment(
    parts: Pick<Comment, 'resource' | 'resource_id' | 'user_id' | 'content' | 'posted_on'> &
      Partial<Comment>,
  ): Comment {
    const comment: Comment = {
      id: this.newId(),
      parent_id: 0,
      modified_on: null,
      status: 1,
      is_pinned: false,
      base_votes: 0,
      votes: new Map(),
      reactions: new Map(),
      stickers: new Map(),
      ...parts,
      posted_on: Math.floor(parts.posted_on),
    };
    const key = `${comment.resource}/${comment.resource_id}`;
    // Stores a new array instead of pushing to the old one, so a list that commentsOn returned
    // earlier does not change while somebody goes through it.
    this.#commentsByTarget.set(key, [
      ...this.commentsOn(comment.resource, comment.resource_id),
      comment,
    ]);
    this.comments.set(comment.id, comment);
    this.#countComments(comment, 1);
    return comment;
  }

  /** Removes a comment with everything below it. */
  removeComment(comment: Comment) {
    // Each call takes off one comment and lowers the count by one, so removing a comment with two
    // replies lowers it by three.
    for (const reply of this.repliesTo(comment)) this.removeComment(reply);
    const { resource, resource_id } = comment;
    // Compares objects, not ids: the caller has to pass the stored comment itself, because a copy
    // would stay in the index.
    const left = this.commentsOn(resource, resource_id).filter((row) => row !== comment);
    this.#commentsByTarget.set(`${resource}/${resource_id}`, left);
    this.comments.delete(comment.id);
    this.#countComments(comment, -1);
  }

  /**
   * Adds `change` to the count kept on the post, game or user. When that record does not exist the
   * comment itself is still stored or removed, and only the count is skipped.
   */
  #countComments({ resource, resource_id: id }: Comment, change: number) {
    const targets = { Emberlit_Post: this.posts, Game: this.games, User: this.users };
    const target = targets[resource].get(id);
    if (target) target.comment_count += change;
  }
}

/**
 * The order of the calls matters. People come before games, which look up their developers, and
 * games come before the encounters, which look for Hexwright. The picture ids are reset first, so
 * that a second world made in the same process starts numbering from the same point.
 */
export function createWorld(now: number): World {
  resetPictureIds();
  const world = new World();
  addPeople(world, now);
  addProducts(world, now);
  addStickers(world, now);
  addGames(world, now);
  addCommunities(world, now);
  addRealms(world, now);
  addPosts(world, now);
  addFavourite(world);
  addTrophies(world, now);
  addQuests(world, now);
  addShop(world, now);
  addTies(world, now);
  addChats(world, now);
  addNews(world, now);
  addCommunityStaff(world, now);
  addAuditLogs(world, now);
  addSupport(world, now);
  addOpenGroups(world, now);
  addEncounters(world, now);
  // Standings are otherwise made on first use. Asking here for everybody with a password has them
  // ready, and it comes after the encounters so that all earlier fillers have run.
  for (const id of world.passwords.keys()) standingOf(world, id);
  addEmojiGroups(world);
  addDiscussions(world, now);
  addSmallPlaces(world, now);
  // The texts of the style guide show these.
  for (let id = 900_001; id <= 900_020; id++) {
    // The picture comes with an id of its own, so `id` has to follow the spread to make the row
    // agree with its key. All twenty show the same drawing.
    world.mediaItems.set(id, { ...drawnPicture('desk/gull-trouble', 'article'), id });
  }
  return world;
}
