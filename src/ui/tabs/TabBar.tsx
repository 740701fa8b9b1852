import { type ComponentRef, type ReactNode, useCallback, useEffect, useRef } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';
import { ScrollRow } from '@/ui/lists/ScrollRow';
import { TightTexts } from '@/ui/text/textGrowth';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { TabLabel } from './TabLabel';

export interface Tab {
  key: string;
  label: string;
  /** A number to show beside the label, as it is written there. */
  count?: string;
  /** Drawn in place of label and count. */
  draw?: (isSelected: boolean) => ReactNode;
}

interface TabBarProps {
  tabs: readonly Tab[];
  selected: string;
  onSelect: (key: string) => void;
  /** The name of the group of tabs, for screen readers. */
  name: string;
  /** The tabs are as wide as their labels and scroll, in place of sharing the width. */
  scrolls?: boolean;
  /** A low bar that scrolls, for the top of a page. */
  compact?: boolean;
}

const TAB_BAR_HEIGHT = 48;
const COMPACT_HEIGHT = 32;

export function TabBar({ tabs, selected, onSelect, name, scrolls, compact = false }: TabBarProps) {
  const height = compact ? COMPACT_HEIGHT : TAB_BAR_HEIGHT;
  const isScroller = scrolls || compact;
  const places = useRef(new Map<string, number>()).current;
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const bringIntoView = useCallback(
    (key: string, animated: boolean) => {
      const x = (places.get(key) ?? 0) - LOOK_BACK;
      scroller.current?.scrollTo({ x: Math.max(x, 0), animated });
    },
    [places],
  );
  useEffect(() => bringIntoView(selected, true), [bringIntoView, selected]);
  const place = (key: string, x: number) => {
    const isNew = !places.has(key);
    places.set(key, x);
    // At first nobody knew where it would stand.
    if (isNew && key === selected) bringIntoView(key, false);
  };

  const buttons = tabs.map((tab) => (
    <View
      key={tab.key}
      style={!isScroller && styles.share}
      onLayout={({ nativeEvent }) => place(tab.key, nativeEvent.layout.x)}
    >
      <TabButton
        tab={tab}
        height={height}
        isSelected={tab.key === selected}
        onPress={() => onSelect(tab.key)}
      />
    </View>
  ));
  if (!isScroller) {
    return (
      <View role="tablist" aria-label={name} style={[styles.row, { height }]}>
        {buttons}
      </View>
    );
  }
  return (
    <ScrollRow
      ref={scroller}
      role="tablist"
      aria-label={name}
      style={[styles.scroller, { height }]}
      contentContainerStyle={styles.scrolled}
    >
      {buttons}
    </ScrollRow>
  );
}

/** How much of what stands before the selected tab stays in view. */
const LOOK_BACK = 64;

interface TabButtonProps {
  tab: Tab;
  height: number;
  isSelected: boolean;
  onPress: () => void;
}

function TabButton({ tab, height, isSelected, onPress }: TabButtonProps) {
  const { accent } = usePalette();
  const { label, count } = tab;
  return (
    <Tappable
      role="tab"
      aria-selected={isSelected}
      aria-label={count === undefined ? label : `${label}, ${count}`}
      pressColor="none"
      onPress={onPress}
      style={[styles.tab, { height }]}
    >
      <TightTexts>
        {tab.draw?.(isSelected) ?? <TabLabel {...{ label, count, isSelected }} />}
      </TightTexts>
      {isSelected && <View style={[styles.line, { backgroundColor: accent }]} />}
    </Tappable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  share: { flex: 1, minWidth: 0 },
  scroller: { flexGrow: 0, flexShrink: 0 },
  scrolled: { paddingHorizontal: space.md },
  tab: { paddingHorizontal: space.md, alignItems: 'center', justifyContent: 'center' },
  line: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 3 },
});
