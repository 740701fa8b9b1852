import type { Ref } from '@/core/ref';
import type { EmberlitPost, Game, PostCommunity, User } from '@/models';
import { presentRef } from '@/models/store/asRefOf';

export type FeedContextType =
  | 'forYou'
  | 'game'
  | 'userDrafts'
  | 'userLikes'
  | 'user'
  | 'community'
  | 'following'
  | 'postFeed'
  | 'search'
  | 'realm';

/** The pages that a post can be pinned to. */
export type PinTarget = Ref<Game> | Ref<PostCommunity> | Ref<User>;

/** Which feed it is: every feed of the same posts has the same key. */
export class FeedContext {
  private constructor(
    readonly kind: FeedContextType,
    readonly key: string,
    /** How analytics calls such feeds. */
    readonly tag: string,
  ) {}

  static readonly forYou = new FeedContext('forYou', 'forYou', 'fyp');
  static readonly following = new FeedContext('following', 'following', 'activity');

  static game(id: number): FeedContext {
    return new FeedContext('game', `game-${id}`, 'game-devlog');
  }

  static user(id: number): FeedContext {
    return new FeedContext('user', `user-${id}`, 'user-profile');
  }

  static userDrafts(id: number): FeedContext {
    return new FeedContext('userDrafts', `user-drafts-${id}`, 'user-profile');
  }

  static userLikes(id: number): FeedContext {
    return new FeedContext('userLikes', `user-likes-${id}`, 'user-profile');
  }

  static community(channel: string, path: string): FeedContext {
    const place = channel === 'all' || channel === 'featured' ? channel : 'channel';
    return new FeedContext('community', `community-${path}-${channel}`, `community-${place}`);
  }

  static postFeed(postId: number): FeedContext {
    return new FeedContext('postFeed', `post-feed-${postId}`, 'post-feed');
  }

  static search(query: string): FeedContext {
    return new FeedContext('search', `search-${query}`, 'search');
  }

  static realm(path: string): FeedContext {
    return new FeedContext('realm', `realm-${path}`, 'realm');
  }

  equals(other: FeedContext): boolean {
    return this.key === other.key;
  }

  /** Whether a post stands in this feed because it was published in that place. */
  holds(post: EmberlitPost): boolean {
    if (this.kind === 'realm') {
      return post.realms.value.some(({ value: { realm } }) =>
        this.equals(FeedContext.realm(realm.value.path)),
      );
    }
    // Authors may keep a post off their profile.
    if (this.kind === 'user' && !post.postToUserProfile) return false;
    return this.pinTargetFor(post) !== null;
  }

  /** The page that the feed belongs to, if the post can be pinned there. */
  pinTargetFor(post: EmberlitPost): PinTarget | null {
    const game = presentRef(post.game);
    if (this.kind === 'game') {
      return game && this.equals(FeedContext.game(game.value.id)) ? game : null;
    }
    if (this.kind === 'community') {
      return post.communities.value.find((placement) => this.isOf(placement.value)) ?? null;
    }
    const isAuthors = this.kind === 'user' && this.equals(FeedContext.user(post.user.value.id));
    return isAuthors ? post.user : null;
  }

  private isOf({ community, channel }: PostCommunity): boolean {
    const title = channel.value?.title;
    return title !== undefined && this.equals(FeedContext.community(title, community.value.path));
  }
}
