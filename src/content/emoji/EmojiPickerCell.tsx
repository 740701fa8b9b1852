import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Emoji } from '@/models';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { showTooltip } from '@/ui/touch/tooltip';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

interface EmojiPickerCellProps {
  emoji: Emoji;
  locked?: boolean;
  /** Says what a locked cell means when it is tapped. */
  explainsLock?: boolean;
  onSelect: () => void;
}

/** An emoji to pick; a hold tells how it is written. */
export function EmojiPickerCell(props: EmojiPickerCellProps) {
  const { emoji, locked = false, explainsLock = true, onSelect } = props;
  const anchor = useRef<ViewElement>(null);
  const written = `:${emoji.prefix}${emoji.shortName}:`;
  const tell = (message: string) =>
    anchor.current?.measureInWindow((x, y, width, height) =>
      showTooltip(message, { x, y, width, height }),
    );
  const explainLock = () => explainsLock && tell("You haven't unlocked this yet.");
  return (
    <Tappable
      aria-label={locked ? `${written}, locked` : written}
      onPress={locked ? explainLock : onSelect}
      onLongPress={locked ? undefined : () => tell(written)}
      style={styles.cell}
    >
      <View ref={anchor} collapsable={false} style={styles.content}>
        {locked ? (
          <AppIcon name="lock" size={20} color="muted" />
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
