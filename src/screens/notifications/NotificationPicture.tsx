import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { CommunityThumbnail } from '@/content/community/CommunityThumbnail';
import { TrophyImage } from '@/content/trophy/TrophyImage';
import { trophyPicture } from '@/content/trophy/trophyLook';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import { Community, type NotificationModel, User, UserGameTrophy, UserSiteTrophy } from '@/models';
import { PostCommunity } from '@/models/communityPlacement';
import { currentUserRef } from '@/models/currentUser';
import { NotificationModelType as Type } from '@/models/notification/notificationType';
import { asRefOf } from '@/models/store/asRefOf';
import type { EarnedTrophy } from '@/models/trophy';
import { UserAvatarFrame } from '@/models/userPossessions';
import { openCommunityPage } from '@/pages/communities';
import { openUserProfile } from '@/pages/profiles';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { usePalette } from '@/ui/theme/AppThemeScope';

export const PICTURE_SIZE = 40;

export interface NotificationPicture {
  picture: ReactNode;
  /** Opens the page of the user or game in the picture, if the notification itself opens another. */
  open?: { label: string; run: () => void };
}

const icons: { [Name in Type]?: IconName } = {
  [Type.questNotification]: 'quest-log',
  [Type.pollEnded]: 'pedestals-numbers',
  [Type.unlockedAvatarFrame]: 'gift',
  [Type.shopGiftReceived]: 'gift',
  [Type.creatorLevelUp]: 'sparkles',
};

/** Tells at a glance where a notification comes from. Reads are tracked. */
export function notificationPicture(notification: NotificationModel): NotificationPicture {
  const { type, fromModel, actionModel } = notification;
  const community = asRefOf(Community, fromModel);
  if (community && type === Type.communityUserNotification) return ofCommunity(community);

  const user = asRefOf(User, fromModel);
  if (user && type !== Type.shopGiftReceived) return ofUser(user);

  const placement = asRefOf(PostCommunity, actionModel)?.value;
  if (placement && type === Type.postFeaturedInCommunity) return ofCommunity(placement.community);

  const trophy = asRefOf(UserGameTrophy, actionModel) ?? asRefOf(UserSiteTrophy, actionModel);
  if (trophy) return { picture: <TrophyPicture trophy={trophy} /> };

  const self = currentUserRef.value;
  const frame = asRefOf(UserAvatarFrame, actionModel)?.value.avatarFrame.value?.toFrameData();
  if (frame && self) {
    return { picture: <UserAvatar user={self} size={PICTURE_SIZE} frame={frame} /> };
  }
  const icon = icons[type];
  return { picture: icon ? <TypeIcon name={icon} /> : null };
}

const ofUser = (user: Ref<User>): NotificationPicture => ({
  picture: <UserAvatar user={user} size={PICTURE_SIZE} />,
  open: {
    label: `${user.value.displayName}'s profile`,
    run: () => void openUserProfile({ user }),
  },
});

const ofCommunity = (community: Ref<Community>): NotificationPicture => ({
  picture: <CommunityThumbnail community={community} size={PICTURE_SIZE} />,
  open: {
    label: community.value.name,
    run: () => void openCommunityPage('notification', { community }),
  },
});

function TrophyPicture({ trophy }: { trophy: EarnedTrophy }) {
  const { surface } = usePalette();
  const held = trophy.value;
  const picture = trophyPicture(
    held instanceof UserGameTrophy ? held.gameTrophy.value : held.siteTrophy.value,
  );
  return (
    <View style={[styles.circle, { backgroundColor: surface }]}>
      <TrophyImage picture={picture} />
    </View>
  );
}

function TypeIcon({ name }: { name: IconName }) {
  const { surface } = usePalette();
  return (
    <View style={[styles.circle, { backgroundColor: surface }]}>
      <AppIcon name={name} size={20} />
    </View>
  );
}

const styles = StyleSheet.create({
  circle: {
    width: PICTURE_SIZE,
    height: PICTURE_SIZE,
    borderRadius: PICTURE_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
});
