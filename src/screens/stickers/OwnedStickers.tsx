/*
 * Turns the user's stickers into a flat list of rows, titles and lines of cells, that a long list
 * can draw piece by piece. The hook works out how many columns fit and rebuilds the rows when the
 * stickers or that number change; the list then asks for each row's kind and draws it with the
 * function given here. The header above the rows is separate and lets the user pick a sort order,
 * which the sticker service applies.
 */
import { useDeferredValue, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { BackpackStickerCell } from '@/content/sticker/BackpackStickerCell';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import {
  allStickers,
  type PlaceableStickerLists,
  type StickerSort,
  type StickerWithCount,
} from '@/services/stickers/placeableStickers';
import { StickerService } from '@/services/stickers/StickerService';
import { AppButton } from '@/ui/button/AppButton';
import { showListDialog } from '@/ui/dialogs/showListDialog';
import { useScreenSize } from '@/ui/layout/screenSize';
import { gridColumns } from '@/ui/lists/GridLayout';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/**
 * Passed to gridColumns as the size limit of a cell when the number of columns is worked out.
 */
const LARGEST_CELL = 88;

type Stickers = readonly StickerWithCount[];

/** One line of the user's stickers, or what stands over those that come from one place. */
export type StickerRow =
  | { key: string; title: string }
  | { key: string; creator: Ref<User> }
  | { key: string; stickers: Stickers; columns: number };

/** The user's stickers by where they come from, to be drawn as they come into view. */
export function useStickerRows(): readonly StickerRow[] {
  const { width } = useScreenSize();
  // The width that is left once the side padding is taken off, and the gap between cells. Both
  // must match the row and line styles below, or the number of columns won't fit the space that is
  // really there.
  const columns = gridColumns(width - 2 * space.md, LARGEST_CELL, space.sm);
  // Deferred: new stickers from a pack are drawn here while its show still runs.
  const lists = useDeferredValue(useRefValue(StickerService.instance.stickers));
  // Keeps the same array until the stickers or the columns change, so other redraws don't hand the
  // list new rows.
  return useMemo(() => rowsOf(lists, columns), [lists, columns]);
}

function rowsOf(lists: PlaceableStickerLists, columns: number): StickerRow[] {
  const { eventStickers, creatorStickers, generalStickers } = lists;
  // Cuts a group into lines of at most one sticker per column. With 10 stickers and 4 columns,
  // ceil(10 / 4) gives 3 lines that hold stickers 0 to 3, 4 to 7 and 8 to 9; slice stops at the
  // end by itself. The group's key and the line number make up the row's key, such as "event/2".
  const linesOf = (group: string, stickers: Stickers) =>
    Array.from({ length: Math.ceil(stickers.length / columns) }, (_, line) => ({
      key: `${group}/${line}`,
      stickers: stickers.slice(line * columns, (line + 1) * columns),
      columns,
    }));
  // The order here is the order on screen: event stickers, each creator, then general ones. Empty
  // groups are dropped before the groups are counted below, so they neither leave a bare title nor
  // cause one elsewhere.
  const groups = [
    { head: { key: 'event', title: 'Event stickers' }, stickers: eventStickers },
    ...creatorStickers.map(({ creator, stickers }) => ({
      head: { key: `${creator.peek().id}`, creator },
      stickers,
    })),
    { head: { key: 'general', title: 'General stickers' }, stickers: generalStickers },
  ].filter(({ stickers }) => stickers.length > 0);
  return groups.flatMap(({ head, stickers }): StickerRow[] => {
    const lines = linesOf(head.key, stickers);
    // A title is needed only to tell groups apart, so general stickers alone come without one,
    // while general and event stickers together both get theirs. A creator's group keeps its head
    // even when it is the only one, as it says whose stickers these are.
    return groups.length > 1 || 'creator' in head ? [head, ...lines] : lines;
  });
}

/**
 * Tells the three shapes apart by the field that only one of them has. A new shape of row needs a
 * case here and in drawStickerRow.
 */
export const kindOfStickerRow = (row: StickerRow) =>
  'stickers' in row ? 'stickers' : 'creator' in row ? 'creator' : 'title';

export function drawStickerRow(row: StickerRow) {
  if ('title' in row) {
    // A text that is a row by itself keeps no distance to the next one in browsers.
    return (
      <View style={styles.row}>
        <GroupTitle text={row.title} />
      </View>
    );
  }
  if ('creator' in row) return <CreatorTitle creator={row.creator} />;
  // Draws as many cells as there are columns, even if the line has fewer stickers. The cells share
  // the width evenly, so without the empty ones 2 stickers in a line of 4 would each stretch to
  // half the row.
  return (
    <View style={[styles.row, styles.line]}>
      {Array.from({ length: row.columns }, (_, i) => {
        // Undefined beyond the last sticker of a short line; such a cell stays empty and takes its
        // key from its place.
        const entry = row.stickers[i];
        return (
          <View key={entry?.sticker.peek().id ?? `rest ${i}`} style={styles.cell}>
            {entry && <BackpackStickerCell entry={entry} size={80} />}
          </View>
        );
      })}
    </View>
  );
}

export function StickersHeader() {
  // Counts the stickers of all groups together. With none, there is nothing to sort, so the button
  // goes and a hint takes its place.
  const hasStickers = useReactive(
    () => allStickers(StickerService.instance.stickers.value).length > 0,
  );
  return (
    <View>
      <SectionHeader
        title="Stickers"
        size={19}
        trailing={
          hasStickers && (
            <AppButton
              icon="filter"
              accessibilityLabel="Sort stickers"
              onPress={() => void chooseSort()}
            />
          )
        }
      />
      {!hasStickers && (
        <AppText align="center" style={styles.empty}>
          You have no stickers. Open packs to get some!
        </AppText>
      )}
    </View>
  );
}

function chooseSort(): Promise<unknown> {
  // Called twice: first with the sort order while the dialog is put together, then by the dialog
  // with its own close function once an entry is tapped. The dialog is closed before the stickers
  // are sorted.
  const sortBy = (sort: StickerSort) => (close: () => unknown) => {
    close();
    StickerService.instance.sortBy(sort);
  };
  return showListDialog(
    [
      { label: 'Rarity', icon: 'sparkles', onTap: sortBy('rarity') },
      { label: 'Mastery', icon: 'star', onTap: sortBy('mastery') },
    ],
    'Sort stickers by',
  );
}

const GroupTitle = ({ text }: { text: string }) => (
  <AppText variant="titleSmall" size={15} role="heading" aria-level={3}>
    {text}
  </AppText>
);

function CreatorTitle({ creator }: { creator: Ref<User> }) {
  const username = useReactive(() => creator.value.username);
  return (
    <View style={[styles.row, styles.creator]}>
      <UserAvatar user={creator} size={19} showMarks={false} showFrame={false} />
      <GroupTitle text={`@${username} stickers`} />
    </View>
  );
}

/**
 * minWidth 0 lets a cell get narrower than its content in browsers, which keeps the columns
 * equally wide.
 */
const styles = StyleSheet.create({
  row: { paddingHorizontal: space.md, paddingBottom: space.md },
  line: { flexDirection: 'row', columnGap: space.sm },
  cell: { flex: 1, minWidth: 0 },
  empty: { paddingTop: 2 * space.md, paddingBottom: space.md },
  creator: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
});
