/*
 * Draws the row of tabs above the emojis and keeps it in step with the shared selection. A tap
 * only calls onSelect; the light and the scrolling follow from the selection, whoever changes it.
 * Entries are compared by identity, so the selection must hold the very objects that are in the
 * list.
 */
import { type ComponentRef, memo, useEffect, useRef } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { EmojiGroupEntry } from '@/services/emojis/EmojiPicker';
import { ScrollRow } from '@/ui/lists/ScrollRow';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { useTooltip } from '@/ui/touch/useTooltip';
import { EmojiGroupIcon } from './EmojiGroupIcon';
import type { EmojiGroupSelection } from './pickerRows';

/**
 * The room a tab is reckoned to take when scrolling, without the space after it. The icon is 6
 * smaller, and 26 with a padding of 7 on both sides makes the ground 40 wide.
 */
const TAB_PX = 32;

interface EmojiGroupTabsProps {
  entries: readonly EmojiGroupEntry[];
  selection: Ref<EmojiGroupSelection>;
  onSelect: (entry: EmojiGroupEntry) => void;
}

/** One tab for each group. The one that is seen is lit, and brought into view. */
export function EmojiGroupTabs({ entries, selection, onSelect }: EmojiGroupTabsProps) {
  const { surfaceAlt } = usePalette();
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  // The place is -1 while nothing is selected or the entry isn't among these. Being a number, it
  // stays equal when the selection changes but its entry doesn't, and then the row isn't scrolled
  // again.
  const place = useComputed(() => {
    const { entry } = selection.value;
    return entry ? entries.indexOf(entry) : -1;
  });
  useEffect(() => {
    // Place 3 scrolls by three tabs and three spaces, which brings the fourth tab towards the left
    // edge.
    if (place >= 0) scroller.current?.scrollTo({ x: place * (TAB_PX + space.sm), animated: true });
  }, [place]);
  return (
    <View style={{ backgroundColor: surfaceAlt }}>
      <ScrollRow
        ref={scroller}
        role="tablist"
        aria-label="Groups"
        contentContainerStyle={styles.tabs}
      >
        {entries.map((entry) => (
          <Tab
            key={entry.group.peek().id}
            entry={entry}
            selection={selection}
            onSelect={onSelect}
          />
        ))}
      </ScrollRow>
    </View>
  );
}

/**
 * These props must stay the same objects from one drawing of the parent to the next: a new
 * onSelect would make memo draw all the tabs again.
 */
interface TabProps extends Pick<EmojiGroupTabsProps, 'selection' | 'onSelect'> {
  entry: EmojiGroupEntry;
}

/** Drawn again only when it is lit or goes out: the list scrolls while the selection moves. */
const Tab = memo(({ entry, selection, onSelect }: TabProps) => {
  const { group } = entry;
  const isSelected = useComputed(() => selection.value.entry === entry);
  const { faint } = usePalette();
  const { anchor, tell } = useTooltip();
  const name = useReactive(() => group.value.name);
  return (
    <Tappable
      role="tab"
      aria-label={name}
      aria-selected={isSelected}
      onPress={() => onSelect(entry)}
      onLongPress={() => tell(name)}
      style={[styles.tab, isSelected && { backgroundColor: faint }]}
    >
      <View ref={anchor} collapsable={false}>
        <EmojiGroupIcon group={group} size={TAB_PX - 6} />
      </View>
    </Tappable>
  );
});

const styles = StyleSheet.create({
  tabs: { height: 48, alignItems: 'center', paddingHorizontal: space.sm },
  // Its ground reaches 4 beyond the tab, into the space between them.
  tab: { padding: 7, borderRadius: radius.sm },
});
