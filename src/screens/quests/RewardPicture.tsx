/*
 * Draws a reward inside a square box of the wanted size. pictureOf tries its cases in order and
 * returns at the first that fits: a question mark for secrets, drawings for coins and charge, a
 * frame around the user's own avatar, and otherwise the reward's image with an icon as fallback.
 */
import { StyleSheet, View } from 'react-native';
import { ChargeOrb } from '@/content/sticker/ChargeOrb';
import { UserAvatar } from '@/content/user/UserAvatar';
import { QuestRewardType } from '@/models/quest';
import { AccountService } from '@/services/account/AccountService';
import type { PromisedReward } from '@/services/quests/questRewards';
import { illustrations } from '@/ui/assets/illustrations';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { IllustrationImage } from '@/ui/states/EmptyState';

interface RewardPictureProps {
  reward: Pick<PromisedReward, 'type' | 'imageUrl'> & { isSecret?: boolean };
  size: number;
}

/**
 * Kinds without an entry get the gift icon in pictureOf, so the record may stay partial.
 */
const icons: Partial<Record<QuestRewardType, IconName>> = {
  [QuestRewardType.randomSticker]: 'sticker-filled',
  [QuestRewardType.siteTrophy]: 'trophy',
  [QuestRewardType.background]: 'paintbrush',
};

/** The picture of a reward, in a square. */
export const RewardPicture = ({ reward, size }: RewardPictureProps) => (
  <View style={[styles.box, { width: size, height: size }]}>{pictureOf(reward, size)}</View>
);

function pictureOf({ type, imageUrl, isSecret }: RewardPictureProps['reward'], size: number) {
  // Secrecy is checked before the type, so the kind of a secret reward does not show. The icon
  // stops growing at 40: a box of 64 gets 40, a box of 38 gets 38.
  if (isSecret) return <AppIcon name="help" size={Math.min(size, 40)} color="fgMuted" />;
  if (type === QuestRewardType.coin) {
    return <IllustrationImage illustration={illustrations.coins} maxHeight={size} />;
  }
  if (type === QuestRewardType.userCharge) return <ChargeOrb size={size} />;
  // A frame without an image falls through to the last line and ends up as the gift icon.
  if (type === QuestRewardType.avatarFrame && imageUrl) {
    return (
      <UserAvatar
        user={AccountService.instance.userRef}
        frame={{ imageUrl, scale: 1.2 }}
        size={size}
        showMarks={false}
        shrinkInsideFrame
      />
    );
  }
  // The icon leaves a margin in the box: 64 gives 44.8.
  const icon = <AppIcon name={icons[type] ?? 'gift'} size={size * 0.7} />;
  if (type === QuestRewardType.background) {
    return (
      <AppImage url={imageUrl} fallback={icon} style={[StyleSheet.absoluteFill, styles.curved]} />
    );
  }
  return <AppImage url={imageUrl} fit="contain" fallback={icon} />;
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center' },
  curved: { borderRadius: 8 },
});
