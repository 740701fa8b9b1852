import { type EmojiGroupEntry, emojiCount } from '@/services/emojis/EmojiPicker';

export const CELL_PX = 56;
export const HEADER_PX = 32;
export const FAILED_PX = 48;
const ABOVE_GRID = 4;
const BELOW_GRID = 8;
/** So much of a group has to be in view for its tab to be the selected one. */
const ENOUGH_IN_VIEW = 28;

/** The tab that is lit, and whether its group is to show itself. */
export interface EmojiGroupSelection {
  entry: EmojiGroupEntry | null;
  fromTap: boolean;
}

export interface PickerRow {
  kind: 'header' | 'emojis' | 'failed';
  entry: EmojiGroupEntry;
  /** The number of its first emoji in the group. */
  first: number;
  top: number;
  height: number;
  paddingTop: number;
}

/** All that the picker scrolls through. Its heights are known, so a tab can lead to any group. */
export function pickerRows(entries: readonly EmojiGroupEntry[], columns: number): PickerRow[] {
  const rows: PickerRow[] = [];
  let top = 0;
  const add = (row: Pick<PickerRow, 'kind' | 'entry' | 'height'> & Partial<PickerRow>) => {
    rows.push({ first: 0, paddingTop: 0, top, ...row });
    top += row.height;
  };
  for (const entry of entries) {
    const count = emojiCount(entry.group.value);
    add({ kind: 'header', entry, height: HEADER_PX });
    if (entry.state.value === 'failed' || count === 0) {
      add({ kind: 'failed', entry, height: FAILED_PX });
      continue;
    }
    for (let first = 0; first < count; first += columns) {
      const paddingTop = first === 0 ? ABOVE_GRID : 0;
      const below = first + columns >= count ? BELOW_GRID : 0;
      add({ kind: 'emojis', entry, first, paddingTop, height: CELL_PX + paddingTop + below });
    }
  }
  return rows;
}

/** The group that a reader sees first at this place of the list. */
export function groupAt(rows: readonly PickerRow[], offset: number): EmojiGroupEntry | undefined {
  const endOf = (entry: EmojiGroupEntry) => {
    const last = rows.findLast((row) => row.entry === entry);
    return last ? last.top + last.height : 0;
  };
  return rows.find(
    ({ kind, entry }) => kind === 'header' && endOf(entry) - offset >= ENOUGH_IN_VIEW,
  )?.entry;
}
