/*
 * Draws a quest's picture as a square tile, with an optional tilt and a badge on its corner.
 * `questBadge` turns the quest's state into at most one badge; `QuestPicture` reads that together
 * with the image url and the fade, so all three come from the same state, and hands the badge on
 * to `BadgeMark`. `isQuestFaded` decides both the dimming of the tile and whether a new quest
 * still gets its dot, so a faded quest is never marked as new.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { QuestModel } from '@/models';
import { QuestCompletion } from '@/models/quest';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { elevation4Shadows } from '@/ui/theme/shadows';
import { radius } from '@/ui/theme/spacing';

/**
 * A null `icon` stands for a plain dot. `isNews` picks the pink fill over the accent color.
 */
type Badge = { icon: IconName | null; isNews: boolean };

/** Over, with nothing left to collect. */
export const isQuestFaded = (quest: QuestModel): boolean => quest.isExpired && !quest.hasActivity;

/** The mark on a quest's picture: rewards to collect, completed and so on. */
export function questBadge(quest: QuestModel): Badge | null {
  // The first match wins, so the order is the priority: a complete quest with activity gets the
  // gift, not the double check.
  if (quest.hasActivity) return { icon: 'gift', isNews: true };
  if (quest.isComplete) return { icon: 'double-check', isNews: false };
  if (!quest.isOffered && quest.completionState === QuestCompletion.begun) {
    return { icon: 'check', isNews: false };
  }
  return quest.isNew && !isQuestFaded(quest) ? { icon: null, isNews: true } : null;
}

interface QuestPictureProps {
  quest: Ref<QuestModel>;
  size: number;
  /** Leans like a sticker, and wears its badge. */
  isBadged?: boolean;
}

/** A quest's own picture, cut like a tile. */
export function QuestPicture({ quest, size, isBadged = true }: QuestPictureProps) {
  const { surfaceAlt } = usePalette();
  const { url, isFaded, badge } = useReactive(() => ({
    url: quest.value.avatar.value.mediaserverUrl,
    isFaded: isQuestFaded(quest.value),
    badge: isBadged ? questBadge(quest.value) : null,
  }));
  return (
    <View style={[{ width: size, height: size }, isBadged && styles.leaning]}>
      <View style={[styles.tile, { backgroundColor: surfaceAlt }, isFaded && styles.faded]}>
        <AppImage url={url} fit={isBadged ? 'contain' : 'cover'} />
      </View>
      {badge && <BadgeMark {...badge} />}
    </View>
  );
}

/**
 * With an icon the mark is 22 wide and hangs 7 over the corner; the dot is 12 wide and hangs 4
 * over. It has to stay a sibling of the tile, since the tile clips whatever leaves its bounds.
 */
function BadgeMark({ icon, isNews }: Badge) {
  const { accent, background } = usePalette();
  return (
    <View
      style={[
        styles.badge,
        icon ? styles.withIcon : styles.dot,
        { backgroundColor: isNews ? '#f11a5c' : accent },
      ]}
    >
      {icon && <AppIcon name={icon} size={14} color={isNews ? '#ffffff' : background} />}
    </View>
  );
}

const styles = StyleSheet.create({
  leaning: { transform: [{ rotate: '-6.2deg' }] },
  tile: { flex: 1, borderRadius: radius.md, overflow: 'hidden' },
  faded: { opacity: 0.5 },
  badge: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    boxShadow: elevation4Shadows,
  },
  withIcon: { top: -7, right: -7, width: 22, height: 22 },
  dot: { top: -4, right: -4, width: 12, height: 12 },
});
