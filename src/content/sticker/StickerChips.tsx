/*
 * Two small chips that sum up the stickers on a post or comment: one with faces of supporters, one
 * with a sticker and its count. Both only display what they are given and share one base style, so
 * that they line up in a row.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import type { StickerCountModel } from '@/models/stickerCount';
import { countOf, formatCountCompact } from '@/ui/format/counts';
import { AppImage } from '@/ui/image/AppImage';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { AvatarRow } from '../user/AvatarRow';

/** The first of those who supported a post or a comment with stickers. */
export function SupportersChip({ supporters }: { supporters: readonly Ref<User>[] }) {
  // At most four faces are passed on. An empty list would still draw a chip without faces, so
  // `StickersRow` leaves it out in that case.
  const { surface } = usePalette();
  return (
    <View
      accessible
      aria-label="Supporters"
      style={[styles.chip, styles.faces, { backgroundColor: surface }]}
    >
      <AvatarRow users={supporters.slice(0, 4)} size={20} step={12} />
    </View>
  );
}

interface StickerCountChipProps {
  sticker: Pick<StickerCountModel, 'imgUrl' | 'count'>;
  /** The user is among those who gave their support. */
  isOwn?: boolean;
}

/** How often one sticker was placed on something. */
export function StickerCountChip({ sticker, isOwn = false }: StickerCountChipProps) {
  const { surface, highlight } = usePalette();
  const { imgUrl, count } = sticker;
  // The border is there in both cases and merely transparent for others, so a chip keeps its size
  // when the user joins in.
  const colors = { backgroundColor: surface, borderColor: isOwn ? highlight : 'transparent' };
  return (
    <View
      accessible
      aria-label={countOf(count, 'sticker')}
      style={[styles.chip, styles.sticker, colors]}
    >
      <View style={styles.picture}>
        <AppImage url={imgUrl} fit="contain" fallback={null} />
      </View>
      <AppText size={11}>{formatCountCompact(count)}</AppText>
    </View>
  );
}

/**
 * The border counts towards the height: 23 less twice 1.5 leaves 20, just what the picture needs.
 */
const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    height: 23,
    borderRadius: radius.sm,
  },
  faces: { paddingHorizontal: 6 },
  sticker: { gap: space.xs, paddingLeft: space.xs, paddingRight: 6, borderWidth: 1.5 },
  picture: { width: 20, height: 20 },
});
