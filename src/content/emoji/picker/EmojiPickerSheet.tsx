/*
 * Draws the sheet in which an emoji is picked: a title bar, a virtualised list of the groups and
 * their emojis, and tabs for the groups below it. The sheet owns the picker and starts it; the
 * body waits for its entries, shows an error state if no group has anything to offer, and
 * otherwise turns the groups into rows of known height. List and tabs share one selection: a tap
 * on a tab scrolls the list and marks the selection as tapped, while scrolling updates it once the
 * offsets stop coming.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Debouncer } from '@/core/async';
import { Ref, untracked } from '@/core/ref';
import type { Emoji } from '@/models';
import type { ContentModelData } from '@/services/emojis/ContentModelData';
import {
  type EmojiGroupEntry,
  EmojiPicker,
  emojiCount,
  isRecentGroup,
} from '@/services/emojis/EmojiPicker';
import { illustrations } from '@/ui/assets/illustrations';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { useMayScroll } from '@/ui/dialogs/sheetScroll';
import { useScreenSize } from '@/ui/layout/screenSize';
import { gridColumns } from '@/ui/lists/GridLayout';
import type { Scroller } from '@/ui/lists/usePagedScroller';
import { VirtualRows } from '@/ui/lists/VirtualRows';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { EmptyState } from '@/ui/states/EmptyState';
import { LoadingView } from '@/ui/states/LoadingPage';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { space } from '@/ui/theme/spacing';
import { EmojiGroupTabs } from './EmojiGroupTabs';
import { EmojiRow, FailedGroup, GroupHeader } from './EmojiPickerRows';
import {
  CELL_PX,
  type EmojiGroupSelection,
  groupAt,
  type PickerRow,
  pickerRows,
} from './pickerRows';

/**
 * A screen 800 high gives a sheet of 480. showEmojiPicker hands the same 0.6 to the dialog as its
 * heightFraction, so change the two together.
 */
const HEIGHT_SHARE = 0.6;
const SETTLED_MS = 120;

interface EmojiPickerSheetProps {
  title: string;
  usedFor: ContentModelData;
  onPick: (emoji: Emoji) => void;
}

export function EmojiPickerSheet({ title, usedFor, onPick }: EmojiPickerSheetProps) {
  const { height } = useScreenSize();
  // The initialiser runs once per mount, so a later change of usedFor does not reach the picker.
  const [picker] = useState(() => new EmojiPicker(usedFor));
  useEffect(() => {
    void picker.start();
    return () => picker.close();
  }, [picker]);
  return (
    <View style={{ height: height * HEIGHT_SHARE }}>
      <SheetTitleBar title={title} />
      <LoadStateBuilder
        asPage={false}
        controller={picker.errors}
        builder={() => <PickerBody picker={picker} onPick={onPick} />}
      />
    </View>
  );
}

interface PickerBodyProps extends Pick<EmojiPickerSheetProps, 'onPick'> {
  picker: EmojiPicker;
}

function PickerBody({ picker, onPick }: PickerBodyProps) {
  const entries = useRefValue(picker.entries);
  if (!entries) return <LoadingView />;
  return <LoadedBody {...{ picker, entries, onPick }} />;
}

function LoadedBody(props: GroupsProps) {
  const { height } = useWindowDimensions();
  // With no entries at all, every() is true as well, so an empty list also ends in the error
  // state. The reads are tracked: a group that fills up later brings the list back.
  const isUseless = useComputed(() =>
    props.entries.every(
      ({ state, group }) => state.value === 'failed' || emojiCount(group.value) === 0,
    ),
  );
  if (isUseless) {
    return (
      <EmptyState
        illustration={illustrations.error}
        maxHeight={height * 0.2}
        message="Something went wrong. Try again later."
      />
    );
  }
  return <Groups {...props} />;
}

/** Each change of the rows redraws those in view, so they only change with what they show. */
function usePickerRows(entries: readonly EmojiGroupEntry[], columns: number): PickerRow[] {
  // Groups of 30, failed and 12 give "30,0,12". Failed and empty groups both count as 0 because
  // pickerRows draws the same row for them. Rows hold positions and not emojis, so equal counts
  // mean an equal layout.
  const shape = useComputed(() =>
    entries
      .map(({ group, state }) => (state.value === 'failed' ? 0 : emojiCount(group.value)))
      .join(),
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: the shape says when the groups changed
  return useMemo(() => untracked(() => pickerRows(entries, columns)), [entries, columns, shape]);
}

interface GroupsProps extends PickerBodyProps {
  entries: readonly EmojiGroupEntry[];
}

function Groups({ picker, entries, onPick }: GroupsProps) {
  const { width } = useScreenSize();
  const mayScroll = useMayScroll();
  // Both pickerRows and EmojiRow get this number: the first index of a row and the cells drawn
  // from there have to agree.
  const columns = gridColumns(width - 2 * space.md, CELL_PX, space.sm);
  const rows = usePickerRows(entries, columns);
  const scroller = useRef<Scroller>(null);
  // Groups passes this Ref on without reading its value while rendering, so a new selection does
  // not render the whole list again.
  const [selection] = useState(() => {
    const recent = entries.find(({ group }) => isRecentGroup(group.peek())) ?? null;
    return new Ref<EmojiGroupSelection>({ entry: recent, fromTap: false });
  });
  const settled = useMemo(() => new Debouncer(SETTLED_MS), []);
  useEffect(() => () => settled.cancel(), [settled]);

  // The first row found for an entry is its header. With 5 columns, a first group of 12 takes 32 +
  // 60 + 56 + 64 = 212, so the second tab scrolls to 212.
  const jumpTo = (entry: EmojiGroupEntry) => {
    const top = rows.find((row) => row.entry === entry)?.top ?? 0;
    scroller.current?.scrollTo({ y: top, animated: false });
    selection.set({ entry, fromTap: true });
  };
  const follow = (offset: number) =>
    settled.run(() => {
      // If the first group ends at 212, an offset of 184 leaves 28 in view and still selects it;
      // 185 selects the next one. After a jump to 212 the tapped group is found again, so nothing
      // is set and fromTap stays true.
      const entry = groupAt(rows, offset);
      if (entry && entry !== selection.peek().entry) selection.set({ entry, fromTap: false });
    });

  // Callers may pass a new onPick on each render. Going through the ref keeps pick, and with it
  // drawRow, the same function, yet the newest callback is called.
  const latestPick = useRef(onPick);
  latestPick.current = onPick;
  const pick = useCallback((emoji: Emoji) => latestPick.current(emoji), []);
  const drawRow = useCallback(
    (row: PickerRow) => {
      if (row.kind === 'header') return <GroupHeader entry={row.entry} selection={selection} />;
      if (row.kind === 'failed') return <FailedGroup />;
      return <EmojiRow picker={picker} row={row} columns={columns} onPick={pick} />;
    },
    [picker, columns, selection, pick],
  );
  return (
    <>
      <View style={styles.list}>
        <VirtualRows
          rows={rows}
          renderRow={drawRow}
          keyOf={keyOf}
          kindOf={kindOf}
          isStateless
          heightOf={heightOf}
          scroller={scroller}
          header={<View />}
          footer={null}
          scrollProps={{
            scrollEnabled: mayScroll,
            onScroll: ({ nativeEvent }) => follow(nativeEvent.contentOffset.y),
          }}
        />
      </View>
      <EmojiGroupTabs entries={entries} selection={selection} onSelect={jumpTo} />
    </>
  );
}

/**
 * The kind is needed in the key, since the header, the failed row and the first emoji row of a
 * group all have 0 as their first.
 */
const keyOf = ({ kind, entry, first }: PickerRow) => `${entry.group.peek().id} ${kind} ${first}`;
const kindOf = ({ kind }: PickerRow) => kind;
const heightOf = ({ height }: PickerRow) => height;

const styles = StyleSheet.create({ list: { flex: 1 } });
