import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { QuestModel } from '@/models';
import { QuestRewardType } from '@/models/quest';
import { mergedRewards, type PromisedReward } from '@/services/quests/questRewards';
import { formatCount } from '@/ui/format/counts';
import { useIsWideLayout } from '@/ui/layout/wideLayout';
import { GridLayout } from '@/ui/lists/GridLayout';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tooltip } from '@/ui/touch/Tooltip';
import { RewardPicture } from './RewardPicture';

const {
  sticker,
  siteTrophy,
  randomSticker,
  background,
  userCharge,
  coin,
  stickerPack,
  avatarFrame,
} = QuestRewardType;

const kindLabels: Partial<Record<QuestRewardType, string>> = {
  [sticker]: 'Sticker',
  [siteTrophy]: 'Trophy',
  [background]: 'Background',
  [stickerPack]: 'Sticker pack',
  [avatarFrame]: 'Avatar frame',
};

/** Of these one says how many there are even when it is one. */
const counted = new Set([sticker, randomSticker, userCharge, coin, stickerPack]);

/** The rewards that a quest promises. */
export function QuestRewardsGrid({ quest }: { quest: Ref<QuestModel> }) {
  const isWide = useIsWideLayout();
  const rewards = useReactive(() => mergedRewards(quest.value));
  if (rewards.length === 0) return null;
  return (
    <View style={styles.section}>
      <SectionHeader title="Rewards" size={19} />
      <GridLayout
        items={rewards}
        keyOf={({ key }) => key}
        columns={isWide ? 5 : 3}
        columnSpacing={space.sm}
        rowSpacing={space.sm}
        renderItem={(reward) => <RewardTile reward={reward} />}
      />
    </View>
  );
}

function RewardTile({ reward }: { reward: PromisedReward }) {
  const { surface, accent, background } = usePalette();
  const { type, name, amount, isSecret } = reward;
  const kind = isSecret ? 'Secret' : kindLabels[type];
  const isCounted = amount > (counted.has(type) ? 0 : 1);
  const about = isSecret ? 'Finish the quest to find out what this is.' : name;
  return (
    <Tooltip trigger="tap" message={() => about}>
      <View style={[styles.tile, { backgroundColor: surface }]}>
        <RewardPicture reward={reward} size={64} />
        <AppText size={13} weight={700} align="center" numberOfLines={1}>
          {name}
        </AppText>
        {kind && (
          <AppText variant="labelSmall" italic color="fgMuted" align="center" numberOfLines={1}>
            {kind}
          </AppText>
        )}
        {isCounted && (
          <View style={[styles.count, { backgroundColor: accent }]}>
            <AppText size={12} weight={800} color={background}>
              {`x${formatCount(amount)}`}
            </AppText>
          </View>
        )}
      </View>
    </Tooltip>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.md },
  tile: {
    minHeight: 132,
    alignItems: 'center',
    gap: space.xs,
    padding: space.md,
    borderRadius: radius.md,
  },
  count: {
    position: 'absolute',
    top: space.sm,
    right: space.sm,
    paddingHorizontal: space.sm,
    borderRadius: radius.pill,
    transform: [{ rotate: '6deg' }],
  },
});
