/*
 * Draws one cell of the picker from the app's touch and tooltip components. A locked cell shows a
 * lock or a question mark, never its picture, and a tap on it leads to the tooltip instead of
 * onSelect.
 */
import { StyleSheet, View } from 'react-native';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { useTooltip } from '@/ui/touch/useTooltip';
import { type EmojiPickerCellProps, LOCKED, writtenAs } from './emojiCell';

/** An emoji to pick; a hold tells how it is written. */
export function EmojiPickerCell(props: EmojiPickerCellProps) {
  const { emoji, locked = false, explainsLock = true, onSelect } = props;
  const { anchor, tell } = useTooltip();
  // Without an emoji this is 'An emoji', so a locked place of that kind is read out as 'An emoji,
  // locked'.
  const written = writtenAs(emoji);
  // With explainsLock off, the tap on a locked cell does nothing at all.
  const explainLock = () => explainsLock && tell(LOCKED);
  return (
    <Tappable
      aria-label={locked ? `${written}, locked` : written}
      onPress={locked ? explainLock : onSelect}
      onLongPress={locked ? undefined : () => tell(written)}
      style={styles.cell}
    >
      <View ref={anchor} collapsable={false} style={styles.content}>
        {locked || !emoji ? (
          <AppIcon name={emoji ? 'lock' : 'help-circle'} size={20} color="muted" />
        ) : (
          <AppImage url={emoji.imgUrl} fit="contain" />
        )}
      </View>
    </Tappable>
  );
}

const styles = StyleSheet.create({
  cell: { width: 56, height: 56, padding: space.xs, borderRadius: radius.sm },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
