import type { JsonMap } from '@/core/jsonTypes';
import { keepOpenChanges } from '@/core/optimisticChange';
import { dogtagTexts } from './dogtagText';
import { sizedImage } from './imageAddress';
import { personName } from './personName';
import { flag, int, intOrNull, oneOrNull, text, time } from './store/fields';
import { record } from './store/record';

export class User extends record('User', {
  type: text,
  name: text,
  webSite: text,
  displayName: personName,
  username: text,
  permissionLevel: int,
  imgAvatar: sizedImage,
  url: text,
  slug: text,
  dogtags: dogtagTexts,
  shoutsEnabled: flag,
  /** Null until a payload told it: most don't, and 0 means banned. */
  status: intOrNull,
  isVerified: flag,
  isPartner: flag,
  friendRequestsEnabled: flag,
  likedPostsEnabled: flag,
  createdOn: time,
  theme: oneOrNull('Theme'),
  followerCount: int,
  followingCount: int,
  commentCount: int,
  likeCount: int,
  isFollowing: flag,
  followsYou: flag,
  isBlocked: flag,
  blockedYou: flag,
  level: int,
  experience: int,
  experienceNext: int,
  levelNextPercentage: int,
  avatarMediaItem: oneOrNull('MediaItem'),
  headerMediaItem: oneOrNull('MediaItem'),
  disableGravatar: flag,
  bioContent: text,
  newsletter: flag,
  notifyShouts: flag,
  notifyComments: flag,
  notifyCommentReplies: flag,
  notifyRatings: flag,
  notifyGameFollows: flag,
  notifyUserFollows: flag,
  notifyUserUploads: flag,
  notifyPrivateMessages: flag,
  notifyFriendships: flag,
  notifyForumPosts: flag,
  notifyFollowedGameUpdates: flag,
  notifySales: flag,
  notifyCollaboratorInvites: flag,
  notifyMentions: flag,
  notifyQvNews: flag,
  notifyQvRecommendations: flag,
  emailAddress: text,
  paypalId: text,
  paypalEmailAddress: text,
  revenuePercentage: int,
  revenuePayoutMinimum: int,
  revenueWalletMaximum: int,
  postCount: int,
  gameCount: int,
  videoCount: int,
  canJoinCommunities: flag,
  canCreateCommunities: flag,
  mentionsSetting: int,
  isCreator: flag,
  isBrand: flag,
  avatarFrame: oneOrNull('AvatarFrameModel'),
}) {
  protected override refreshDerived(map: JsonMap): void {
    if ('is_following' in map) keepOpenChanges(this, 'follow');
  }

  /** Neither blocks the other. */
  get isUnblocked(): boolean {
    return !this.isBlocked && !this.blockedYou;
  }

  get isBanned(): boolean {
    return this.status === 0;
  }
}
