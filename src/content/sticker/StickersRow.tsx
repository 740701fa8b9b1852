/*
 * Shows a scrolling row of chips for the stickers on a target, or nothing while there are none.
 * The summary is read reactively in the outer component and passed to the inner one, which draws
 * the chips. The row has two tap areas: the faces open the list of supporters, and the sticker
 * chips act on the sticker layer of the target.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { isCurrentUser } from '@/models/currentUser';
import type { StickerTargetController } from '@/services/stickers/StickerTargetController';
import { type StickerTargetSummary, stickerSummary } from '@/services/stickers/stickerSummary';
import { ScrollerInPager } from '@/ui/lists/ScrollerInPager';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { openTargetSupporters } from './openTargetSupporters';
import { StickerCountChip, SupportersChip } from './StickerChips';

interface StickersRowProps {
  target: StickerTargetController;
  /** Called before the supporters are shown. */
  onLeave?: () => void;
  /**
   * Applied after the row's own style, so it can override it.
   */
  style?: StyleProp<ViewStyle>;
}

/**
 * The stickers on a post and the people who supported it with them. A tap shows where the stickers
 * lie.
 */
export function StickersRow(props: StickersRowProps) {
  const summary = useReactive(() => stickerSummary(props.target));
  // The hooks of the row live in `Chips`, so this early return doesn't change the order of hooks,
  // and they run only while there is something to show.
  if (summary.total === 0) return null;
  return <Chips {...props} summary={summary} />;
}

interface ChipsProps extends StickersRowProps {
  summary: StickerTargetSummary;
}

function Chips({ target, onLeave, style, summary: { counts, supporters } }: ChipsProps) {
  const isShown = useRefValue(target.layerVisible);
  // Worked out once for the whole row: if the user is among the listed supporters, every sticker
  // chip is highlighted, not just the ones they placed.
  const isOwn = useReactive(() => supporters.some(({ value }) => isCurrentUser(value)));
  // The supporters already at hand go along, so the sheet doesn't depend on a new request for
  // them.
  const showSupporters = () => {
    onLeave?.();
    void openTargetSupporters(target, supporters);
  };
  return (
    <ScrollerInPager
      horizontal
      showsHorizontalScrollIndicator={false}
      style={[styles.row, style]}
      contentContainerStyle={styles.content}
    >
      {supporters.length > 0 && (
        <Tappable
          aria-label="Supporters"
          pressColor="none"
          hitSlop={space.sm}
          onPress={showSupporters}
        >
          <SupportersChip supporters={supporters} />
        </Tappable>
      )}
      <Tappable
        aria-label={isShown ? 'Hide the stickers' : 'Show the stickers'}
        pressColor="none"
        hitSlop={space.sm}
        onPress={() => target.showLayer({ reset: true })}
        style={styles.chips}
      >
        {counts.map((sticker) => (
          <StickerCountChip key={sticker.stickerId} sticker={sticker} isOwn={isOwn} />
        ))}
      </Tappable>
    </ScrollerInPager>
  );
}

/**
 * `flexGrow: 0` keeps the scroller from stretching into the free space of its parent.
 */
const styles = StyleSheet.create({
  row: { flexGrow: 0 },
  content: { gap: space.xs, paddingHorizontal: space.md },
  chips: { flexDirection: 'row', gap: space.xs },
});
