/*
 * Draws the kinds of rows in the picker's list: the header of a group, the notice that it failed,
 * and rows of emojis. An EmojiRow tells the picker that its group is on show, gathers its part of
 * the group reactively, and hands it to memoized cells. Because the content object is replaced
 * only when something in it differs, scrolling and unrelated changes leave the cells alone.
 */
import { memo, useDeferredValue, useEffect, useRef } from 'react';
import { Animated, Platform, StyleSheet, View, type ViewStyle } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Emoji } from '@/models';
import type { EmojiGroupEntry, EmojiPicker } from '@/services/emojis/EmojiPicker';
import { emojiCount } from '@/services/emojis/EmojiPicker';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { nativeDriver } from '@/ui/motion/motion';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { EmojiPickerCell } from '../EmojiPickerCell';
import { EmojiGroupIcon } from './EmojiGroupIcon';
import { type EmojiGroupSelection, FAILED_PX, HEADER_PX, type PickerRow } from './pickerRows';

interface GroupHeaderProps {
  entry: EmojiGroupEntry;
  selection: Ref<EmojiGroupSelection>;
}

/** When its tab was tapped it shows itself with a pulse. */
export function GroupHeader({ entry, selection }: GroupHeaderProps) {
  const { group, state } = entry;
  const { background, highlight } = usePalette();
  // A selection that moves without a tap has fromTap off, so headers don't pulse as they scroll
  // by.
  const { name, isLoading, isCalled } = useReactive(() => ({
    isCalled: selection.value.fromTap && selection.value.entry === entry,
    name: group.value.name,
    isLoading: state.value === 'loading',
  }));
  return (
    <View style={[styles.header, { backgroundColor: background }]}>
      {isCalled && <Pulse color={highlight} />}
      <EmojiGroupIcon group={group} size={13} />
      <AppText size={11} weight={800} role="heading" numberOfLines={1} style={styles.name}>
        {name}
      </AppText>
      {isLoading && <CircleProgress size={11} />}
    </View>
  );
}

/**
 * It plays once, when it is mounted, and then stays invisible until the header takes it away.
 */
function Pulse({ color }: { color: string }) {
  const strength = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    const to = (toValue: number) =>
      Animated.timing(strength, { toValue, duration: 150, useNativeDriver: nativeDriver });
    // The strength goes from 0 to 0.5 and back, 150 ms each way.
    const pulse = Animated.sequence([to(0.5), to(0)]);
    pulse.start();
    return () => pulse.stop();
  }, [strength]);
  return (
    <Animated.View
      style={[StyleSheet.absoluteFill, { backgroundColor: color, opacity: strength }]}
    />
  );
}

export const FailedGroup = () => (
  <View style={styles.failed}>
    <AppText size={13} color="fgMuted">
      Couldn't load emojis for this group.
    </AppText>
  </View>
);

interface EmojiRowProps {
  picker: EmojiPicker;
  row: PickerRow;
  columns: number;
  onPick: (emoji: Emoji) => void;
}

/** The content of a row. The object stays the same for as long as its content does. */
interface RowContent {
  row: PickerRow;
  /**
   * Undefined is an emoji that is counted but not known; places beyond the end of the group aren't
   * in the list.
   */
  emojis: (Emoji | undefined)[];
  isLoaded: boolean;
}

/**
 * The emojis are compared one by one, since each reading builds a new array.
 */
const isSame = (a: RowContent, b: RowContent) =>
  a.row === b.row &&
  a.isLoaded === b.isLoaded &&
  a.emojis.length === b.emojis.length &&
  a.emojis.every((emoji, i) => emoji === b.emojis[i]);

/** Some emojis of a group. Those that the user hasn't unlocked are locked places after the others. */
export function EmojiRow({ picker, row, columns, onPick }: EmojiRowProps) {
  const { entry, first } = row;
  // What show returns goes to React as the cleanup, which runs when the row leaves or turns to
  // another group.
  useEffect(() => picker.show(entry), [picker, entry]);
  const now = useReactive((): RowContent => {
    const { value: group } = entry.group;
    // The last row may be short: with 7 columns, 20 emojis and first at 14, this gives 6.
    const count = Math.min(columns, emojiCount(group) - first);
    const emojis = Array.from({ length: count }, (_, i) => group.emojis.value[first + i]?.value);
    return { row, emojis, isLoaded: entry.state.value === 'loaded' };
  });
  const content = useRef(now);
  // Keeping the old object when nothing differs is what lets memo skip the cells.
  if (!isSame(content.current, now)) content.current = now;
  // A group that arrives is drawn as there is time, in all the rows that wait for it.
  const arrived = useDeferredValue(content.current);
  // The deferred content lags behind. If this component has been given another row meanwhile, it
  // would still show the emojis of the former one, so the current content is taken at once.
  const shown = arrived.row === row ? arrived : content.current;
  return <EmojiCells columns={columns} onPick={onPick} content={shown} />;
}

interface EmojiCellsProps extends Pick<EmojiRowProps, 'columns' | 'onPick'> {
  content: RowContent;
}

const EmojiCells = memo(({ columns, onPick, content }: EmojiCellsProps) => {
  const { row, emojis, isLoaded } = content;
  return (
    <View style={[styles.row, contained, { height: row.height, paddingTop: row.paddingTop }]}>
      {Array.from({ length: columns }, (_, i) => {
        // Keyed by place and not by emoji, so the cells stay mounted when the emojis in them
        // change.
        const place = `place ${i}`;
        // Empty places fill up a short row; without them the 6 cells of the example would be
        // spread over the whole width, out of line with the columns above.
        if (i >= emojis.length) return <View key={place} style={styles.place} />;
        // An unknown emoji becomes a locked cell. Until the group has loaded it may just be on its
        // way, so the lock isn't explained, and a known emoji can't be picked yet either.
        const emoji = emojis[i] ?? null;
        return (
          <EmojiPickerCell
            key={place}
            emoji={emoji}
            locked={emoji === null}
            explainsLock={isLoaded}
            onSelect={() => emoji && isLoaded && onPick(emoji)}
          />
        );
      })}
    </View>
  );
});

/** Its size is known: browsers need not look at the rest of the list for what comes into it. */
const contained = Platform.OS === 'web' && ({ contain: 'strict' } as ViewStyle);

/**
 * The heights of header and notice are imported from pickerRows, and must be changed there.
 */
const styles = StyleSheet.create({
  header: {
    height: HEADER_PX,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
    borderBottomRightRadius: 8,
    overflow: 'hidden',
  },
  name: { flex: 1 },
  failed: { height: FAILED_PX, justifyContent: 'center', paddingHorizontal: space.md },
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: space.md,
  },
  place: { width: 56 },
});
