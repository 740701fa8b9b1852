import type { JsonMap } from '@/core/jsonTypes';
import { keepOpenChanges } from '@/core/optimisticChange';
import { type Ref, watchNestedObservable } from '@/core/ref';
import { isCurrentUser } from './currentUser';
import { hasPermissions } from './permissions';
import type { PostLike } from './postLike';
import { stickerCounts } from './stickerCount';
import {
  choice,
  flag,
  flagOrTrue,
  int,
  many,
  named,
  one,
  oneOrNull,
  required,
  text,
  time,
  timeOrNull,
} from './store/fields';
import { record } from './store/record';
import type { User } from './user';

export enum PostAllowComments {
  disabled = 0,
  enabled = 1,
  friends = 2,
}

const { disabled, enabled, friends } = PostAllowComments;

export class EmberlitPost extends record(
  { kind: 'EmberlitPost', typeName: 'Emberlit_Post' },
  {
    type: text,
    hash: text,
    /** "draft", "active" once published, "removed". */
    status: text,
    addedOn: time,
    updatedOn: timeOrNull,
    publishedOn: timeOrNull,
    scheduledFor: timeOrNull,
    scheduledForTimezone: text,
    likeCount: int,
    commentCount: int,
    viewCount: int,
    /** Published in the name of its game. */
    asGameOwner: flag,
    postToUserProfile: flag,
    slug: text,
    subline: text,
    url: text,
    hasArticle: flag,
    /** Content documents in JSON text. Lists leave the article out. */
    leadContent: text,
    leadStr: named('leadStr', text),
    articleContent: text,
    isPinned: flag,
    isProcessing: flag,
    user: one('User'),
    media: many('MediaItem'),
    game: oneOrNull('Game'),
    videos: many('EmberlitPostVideo'),
    embeds: many('PostEmbedModel'),
    communities: required(many('PostCommunity')),
    realms: many('RealmPost'),
    stickerCounts,
    supporters: many('User'),
    userLike: oneOrNull('PostLike'),
    keyGroups: many('KeyGroupModel'),
    poll: oneOrNull('Poll'),
    background: oneOrNull('BackgroundModel'),
    canComment: flagOrTrue,
    allowComments: choice({ 0: disabled, 1: enabled, 2: friends }, enabled),
    canViewComments: flagOrTrue,
    canReceiveChargedStickers: flag,
  },
) {
  protected override refreshDerived(map: JsonMap): void {
    if ('user_like' in map) keepOpenChanges(this, 'like');
  }

  /** The user shown as the author: a post made as the game's owner shows its developer. */
  get displayUser(): Ref<User> {
    const game = this.game.value;
    return game && this.asGameOwner ? game.developer : this.user;
  }

  get hasMedia(): boolean {
    return this.media.value.length > 0;
  }

  get hasVideo(): boolean {
    return this.videos.value.length > 0;
  }

  get hasPoll(): boolean {
    return this.poll.value !== null;
  }

  /** False for drafts, removed posts and posts in processing, and where either side blocks the other. */
  get allowsComments(): boolean {
    if (!this.displayUser.value.isUnblocked) return false;
    return this.status !== 'draft' && this.status !== 'removed' && !this.isProcessing;
  }

  get commentsEnabled(): boolean {
    return this.allowsComments && this.allowComments !== disabled;
  }

  get canManageAsPostAuthorOrDevlogs(): boolean {
    if (isCurrentUser(this.user.value)) return true;
    const game = this.game.value;
    return game !== null && hasPermissions(game, { required: ['devlogs'] });
  }

  /** Tells whether a feed shows this post above all others. */
  isPinnedPostOf({ pinnedPost }: { pinnedPost: Ref<Ref<EmberlitPost> | null> }): boolean {
    return watchNestedObservable(pinnedPost)?.id === this.id;
  }

  /** Puts the signed-in user's like, or its absence, in place, and counts it. */
  showLike(like: Ref<PostLike | null>): void {
    this.likeCount += Number(like.peek() !== null) - Number(this.userLike.peek() !== null);
    this.userLike = like;
  }
}
