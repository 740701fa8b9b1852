import { StyleSheet, View } from 'react-native';
import { QuestProgressBar } from '@/content/quest/QuestProgressBar';
import { StickerTile } from '@/content/sticker/StickerTile';
import { showInviteFriendSheet } from '@/content/user/showInviteFriendSheet';
import type { Ref } from '@/core/ref';
import type { QuestModel } from '@/models';
import { OBJECTIVE_DONE, type QuestObjective } from '@/models/quest';
import { AppIcon } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { spokenAs } from '@/ui/text/spokenAs';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

const START = 'quest-start';
const INVITE = 'invite-friend';

interface QuestObjectiveRowProps {
  objective: Ref<QuestObjective>;
  quest: Ref<QuestModel>;
}

/** One thing to do, and how far it is. */
export function QuestObjectiveRow({ objective, quest }: QuestObjectiveRowProps) {
  const shown = useReactive(() => {
    const { title, type, status, isOptional, hasUnclaimedRewards } = objective.value;
    return { title, type, status, isOptional, hasUnclaimedRewards };
  });
  const { title, type, status, isOptional } = shown;
  const isOffered = useReactive(() => quest.value.isOffered);
  const isInvitation = type === INVITE;
  const row = (
    <>
      <Mark
        isDone={status === OBJECTIVE_DONE}
        hasReward={shown.hasUnclaimedRewards || (type === START && isOffered)}
        isNews={shown.hasUnclaimedRewards}
      />
      <View style={styles.texts}>
        <View style={styles.title}>
          <AppText style={styles.shrinking}>
            {title}
            {isOptional && (
              <TextSpan color="fgMuted" style={styles.aside}>
                {' (optional)'}
              </TextSpan>
            )}
          </AppText>
          <StickersToPlace objective={objective} />
        </View>
        {isInvitation && (
          <AppText size={13} weight={700} color="link">
            Get your personalized invite link
          </AppText>
        )}
        <Progress objective={objective} />
      </View>
    </>
  );
  const style = [styles.row, status === 0 && type !== START && styles.faded];
  if (!isInvitation) return <View style={style}>{row}</View>;
  return (
    <Tappable
      aria-label={`${title}. Get your personalized invite link`}
      onPress={() => void showInviteFriendSheet()}
      style={style}
    >
      {row}
    </Tappable>
  );
}

interface MarkProps {
  isDone: boolean;
  hasReward: boolean;
  isNews: boolean;
}

function Mark({ isDone, hasReward, isNews }: MarkProps) {
  const { muted } = usePalette();
  const state = isNews ? 'Reward to collect' : isDone ? 'Done' : 'To do';
  return (
    <View {...spokenAs('img', state)} style={styles.mark}>
      {hasReward || isDone ? (
        <AppIcon
          name={hasReward ? 'gift' : 'check'}
          size={20}
          color={isNews || !hasReward ? 'accent' : 'foreground'}
        />
      ) : (
        <View style={[styles.open, { borderColor: muted }]} />
      )}
    </View>
  );
}

function StickersToPlace({ objective }: { objective: Ref<QuestObjective> }) {
  const stickers = useReactive(() => objective.value.stickersToPlace.value);
  return stickers.map((sticker) => (
    <StickerTile key={sticker.peek().id} sticker={sticker} size={20} />
  ));
}

function Progress({ objective }: { objective: Ref<QuestObjective> }) {
  const { title, current, max, isSegmented } = useReactive(() => {
    const { title, currentProgressTicks, maxProgressTicks, progressVisualizationType } =
      objective.value;
    return {
      title,
      current: currentProgressTicks,
      max: maxProgressTicks,
      isSegmented: progressVisualizationType === 'segmented',
    };
  });
  if (max <= 1) return null;
  return <QuestProgressBar current={current} max={max} isSegmented={isSegmented} label={title} />;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.md },
  faded: { opacity: 0.6 },
  texts: { flex: 1, gap: space.xs },
  title: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.xs },
  shrinking: { flexShrink: 1 },
  aside: { fontSize: 11 },
  mark: { width: 20, height: 20 },
  open: { width: 18, height: 18, margin: 1, borderWidth: 2, borderRadius: 9 },
});
