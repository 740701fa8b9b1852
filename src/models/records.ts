/** Every record there is. A record's kind is its name here. */
export { AvatarFrameModel } from './avatarFrame';
export { Collaborator } from './collaborator';
export { Community } from './community';
export { CommunityChannel, CommunityCompetition } from './communityChannel';
export { CommunityUserNotification, PostCommunity } from './communityPlacement';
export { Game } from './game';
export { MediaItem } from './mediaItem';
export { Realm, RealmCommunity, RealmPost } from './realm';
export { StickerPackModel } from './stickerPack';
export { Theme, ThemePreset } from './theme';
export { User } from './user';
export { UserAvatarFrame, UserStickerPack } from './userPossessions';
export {
  Subscription,
  UserBlock,
  UserFriendship,
  UserTimeout,
  YoutubeChannel,
} from './userRelations';
