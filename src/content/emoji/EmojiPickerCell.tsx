import { StyleSheet, View } from 'react-native';
import type { Emoji } from '@/models';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { useTooltip } from '@/ui/touch/useTooltip';

interface EmojiPickerCellProps {
  /** Null for a place whose emoji isn't known, being locked or still on its way. */
  emoji: Emoji | null;
  locked?: boolean;
  /** Says what a locked cell means when it is tapped. */
  explainsLock?: boolean;
  onSelect: () => void;
}

/** An emoji to pick; a hold tells how it is written. */
export function EmojiPickerCell(props: EmojiPickerCellProps) {
  const { emoji, locked = false, explainsLock = true, onSelect } = props;
  const { anchor, tell } = useTooltip();
  const written = emoji ? `:${emoji.prefix}${emoji.shortName}:` : 'An emoji';
  const explainLock = () => explainsLock && tell("You haven't unlocked this yet.");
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
