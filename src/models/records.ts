/** Every record there is. A record's kind is its name here. */
export { AvatarFrameModel } from './avatarFrame';
export { BackgroundModel } from './background';
export { ChatInviteModel } from './chat/chatInvite';
export { ChatMessageModel } from './chat/chatMessage';
export { ChatRoomModel } from './chat/chatRoom';
export { ChatUserModel } from './chat/chatUser';
export { Collaborator } from './collaborator';
export { AcquisitionModel, Collectible } from './collectible';
export { Comment, CommentVote } from './comment';
export { Community } from './community';
export { CommunityActivityItemModel } from './communityActivity';
export { CommunityChannel, CommunityCompetition } from './communityChannel';
export { CommunityUserNotification, PostCommunity } from './communityPlacement';
export { CreatorExperienceLevelModel, CreatorExperienceModel } from './creatorExperience';
export { CustomButton } from './customButton';
export { Dogtag } from './dogtag';
export { Emoji, EmojiGroup } from './emoji';
export { Game } from './game';
export { KeyGroupModel, LinkedKeyModel } from './gameKeys';
export { GameLibraryGame, GameRating } from './gameLibrary';
export { GameScreenshot, GameVideo } from './gameMedia';
export { LinkedAccountModel } from './linkedAccount';
export { MediaItem } from './mediaItem';
export { Mention } from './mention';
export { EventItemModel, NotificationModel } from './notification/notification';
export { Poll, PollItem } from './poll';
export { EmberlitPost } from './post';
export { EmbedMetadata, PostEmbedModel } from './postEmbed';
export { PostLike } from './postLike';
export { EmberlitPostVideo } from './postVideo';
export { PurgeRequest } from './purgeRequest';
export {
  QuestModel,
  QuestNotificationModel,
  QuestObjective,
  QuestObjectiveRewardModel,
  QuestRewardModel,
} from './quest';
export { ReactionCount } from './reactions';
export { Realm, RealmCommunity, RealmPost } from './realm';
export { OrderItemModel, SellableModel, SellablePricingModel } from './sellable';
export {
  InventoryShopGiftModel,
  InventoryShopProductSaleModel,
  InventoryShopProductSalePricingModel,
  InventoryShopSectionItemListModel,
  InventoryShopSectionModel,
} from './shop';
export { StickerModel, StickerPlacementModel, StickerRewardModel } from './sticker';
export { StickerCountModel } from './stickerCount';
export { StickerPackModel } from './stickerPack';
export { SupporterActionModel, SupporterMessageModel } from './supporter';
export { Theme, ThemePreset } from './theme';
export { GameTrophy, SiteTrophy, TrophyGame, UserGameTrophy, UserSiteTrophy } from './trophy';
export { User } from './user';
export { UserAvatarFrame, UserStickerPack } from './userPossessions';
export {
  Subscription,
  UserBlock,
  UserFriendship,
  UserTimeout,
  YoutubeChannel,
} from './userRelations';
