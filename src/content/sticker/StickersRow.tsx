import { ScrollView, StyleSheet } from 'react-native';
import { isSignedInUser } from '@/models/signedInUser';
import type { StickerTarget } from '@/services/stickers/StickerTarget';
import { type StickerTargetSummary, stickerSummary } from '@/services/stickers/stickerSummary';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { StickerCountChip, SupportersChip } from './StickerChips';
import { showStickerSupporters } from './showStickerSupporters';

/** What was put on a post, and who supported it with that; a tap shows where it lies. */
export function StickersRow({ target }: { target: StickerTarget }) {
  const summary = useReactive(() => stickerSummary(target));
  if (summary.total === 0) return null;
  return <Chips target={target} summary={summary} />;
}

interface ChipsProps {
  target: StickerTarget;
  summary: StickerTargetSummary;
}

function Chips({ target, summary: { counts, supporters } }: ChipsProps) {
  const isShown = useRefValue(target.isShown);
  const isOwn = useReactive(() => supporters.some(({ value }) => isSignedInUser(value)));
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.row}
      contentContainerStyle={styles.content}
    >
      {supporters.length > 0 && (
        <Tappable
          aria-label="Supporters"
          pressColor="none"
          hitSlop={space.sm}
          onPress={() => void showStickerSupporters(target, supporters)}
        >
          <SupportersChip supporters={supporters} />
        </Tappable>
      )}
      <Tappable
        aria-label={isShown ? 'Hide the stickers' : 'Show the stickers'}
        pressColor="none"
        hitSlop={space.sm}
        onPress={() => target.isShown.set(!target.isShown.peek())}
        style={styles.chips}
      >
        {counts.map((sticker) => (
          <StickerCountChip key={sticker.stickerId} sticker={sticker} isOwn={isOwn} />
        ))}
      </Tappable>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0, marginBottom: space.sm },
  content: { gap: space.xs, paddingHorizontal: space.md },
  chips: { flexDirection: 'row', gap: space.xs },
});
