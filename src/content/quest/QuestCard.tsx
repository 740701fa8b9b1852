import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { QuestModel } from '@/models';
import { openQuestPage } from '@/pages/quests';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { useTooltip } from '@/ui/touch/useTooltip';
import { isQuestFaded, QuestPicture, questBadge } from './QuestPicture';
import { QuestProgressBar, shownPercent } from './QuestProgressBar';
import { exactTimeLeft, QuestTimeLeftLabel, useQuestTimeLeft } from './QuestTimeLeftLabel';

interface QuestCardProps {
  quest: Ref<QuestModel>;
  /** One of several side by side. */
  isDailyTile?: boolean;
}

/** The words for the mark on a quest's picture, for screen readers. */
function stateOf(quest: QuestModel): string {
  if (quest.hasActivity) return ', rewards to collect';
  if (quest.isComplete) return ', completed';
  if (quest.isExpired) return ', expired';
  return questBadge(quest)?.isNews ? ', new' : '';
}

/** A quest in a list; a tap opens it. */
export function QuestCard({ quest, isDailyTile = false }: QuestCardProps) {
  const { surface } = usePalette();
  const { title, endsOn, progressPercent, isFaded, state } = useReactive(() => {
    const { title, endsOn, progressPercent } = quest.value;
    const isFaded = isQuestFaded(quest.value);
    return { title, endsOn, progressPercent, isFaded, state: stateOf(quest.value) };
  });
  const { anchor, tell } = useTooltip();
  const hasEnd = !isDailyTile && endsOn !== null;
  const timeLeft = useQuestTimeLeft(hasEnd ? endsOn : null);
  const spoken = [
    `${title}${state}`,
    timeLeft && `${timeLeft} left`,
    !isFaded && `${shownPercent(progressPercent, 100)}%`,
  ];
  return (
    <Tappable
      aria-label={spoken.filter(Boolean).join(', ')}
      pressScale={0.97}
      onPress={() => void openQuestPage({ quest })}
      onLongPress={hasEnd ? () => tell(exactTimeLeft(endsOn)) : undefined}
      style={[styles.card, isDailyTile ? styles.tile : styles.row, { backgroundColor: surface }]}
    >
      <QuestPicture quest={quest} size={isDailyTile ? 64 : 72} />
      <View style={isDailyTile ? styles.below : styles.beside}>
        <AppText
          variant="titleLarge"
          size={isDailyTile ? 15 : 19}
          color={isFaded ? 'fgMuted' : undefined}
          align={isDailyTile ? 'center' : undefined}
          // Side by side there is room for a word in each.
          numberOfLines={isDailyTile ? 4 : 2}
        >
          {title}
        </AppText>
        {hasEnd && (
          <View ref={anchor} collapsable={false}>
            <QuestTimeLeftLabel
              endsOn={endsOn}
              hideSuffix
              endedBuilder={(look) => <AppText {...look}>Expired</AppText>}
            />
          </View>
        )}
        {!isFaded && (
          <View style={isDailyTile && styles.foot}>
            <QuestProgressBar current={progressPercent} max={100} />
          </View>
        )}
      </View>
    </Tappable>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.md, padding: space.md, borderRadius: radius.md },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.lg, paddingLeft: space.lg },
  tile: { flex: 1, alignItems: 'center', paddingTop: space.lg, paddingHorizontal: space.sm },
  beside: { flex: 1, gap: space.xs },
  below: { flex: 1, alignSelf: 'stretch', gap: space.xs },
  foot: { flex: 1, justifyContent: 'flex-end' },
});
