/*
 * Draws one sticker of a collection with its count and mastery bar, and turns the same data into a
 * spoken label and a tooltip. Mastery and count can each be absent, and every part that depends on
 * them is then left out.
 */
import { StyleSheet, View } from 'react-native';
import type { StickerWithCount } from '@/services/stickers/placeableStickers';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { useTooltip } from '@/ui/touch/useTooltip';
import { StickerMasteryBar } from './StickerMasteryBar';
import { STICKER_SIZE, StickerTile } from './StickerTile';

interface BackpackStickerCellProps {
  /**
   * Only the sticker is required. Without a count the cell says nothing about ownership: no badge,
   * no fading, no "owned" in the label.
   */
  entry: Pick<StickerWithCount, 'sticker'> & Partial<StickerWithCount>;
  size?: number;
}

/** A sticker to look at, with how far it is mastered; a tap tells its name. */
export function BackpackStickerCell({ entry, size = STICKER_SIZE }: BackpackStickerCellProps) {
  const { sticker, count } = entry;
  const { anchor, tell } = useTooltip();
  const { name, mastery, isEvent } = useReactive(() => sticker.value);
  // Null stays null and hides the bar, while numbers are clamped: 130 becomes 100 and -5 becomes
  // 0.
  const mastered = mastery === null ? null : Math.min(Math.max(mastery, 0), 100);
  const progress = mastered === null ? '' : `${mastered}% mastered`;
  // Undefined adds nothing, but null counts as zero and is read as "0 owned". A full label is
  // "Cat, 40% mastered, 3 owned".
  const owned = count === undefined ? [] : [`${count ?? 0} owned`];
  return (
    <Tappable
      aria-label={[name || 'Sticker', progress, ...owned].filter(Boolean).join(', ')}
      pressColor="none"
      pressScale={0.94}
      onPress={() => tell(progress, { title: name || 'Sticker' })}
      style={styles.cell}
    >
      <View
        ref={anchor}
        collapsable={false}
        style={[isEvent && styles.leaning, count !== undefined && !count && styles.missing]}
      >
        <StickerTile
          sticker={sticker}
          size={size}
          count={count === undefined ? undefined : (count ?? 0)}
        />
      </View>
      {mastered !== null && (
        <View style={{ width: size }}>
          <StickerMasteryBar mastery={mastered} />
        </View>
      )}
    </Tappable>
  );
}

const styles = StyleSheet.create({
  cell: { alignItems: 'center', gap: space.xs, paddingBottom: space.xs },
  leaning: { transform: [{ rotate: '-6.2deg' }] },
  missing: { opacity: 0.3 },
});
