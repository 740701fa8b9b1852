import { memo, type ReactNode, useContext, useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { TabInViewContext } from '@/routes/back';

interface KeptTabsProps<Tab extends string> {
  tabs: readonly Tab[];
  selected: Tab;
  /** Keep it the same function: a new one draws all opened tabs again. */
  renderTab: (tab: Tab) => ReactNode;
}

/** Tabs that are drawn when first opened. Those out of view stay as they are, where they were left. */
export function KeptTabs<Tab extends string>({ tabs, selected, renderTab }: KeptTabsProps<Tab>) {
  const isInView = useContext(TabInViewContext);
  const [opened, setOpened] = useState([selected]);
  if (!opened.includes(selected)) setOpened([...opened, selected]);
  return tabs
    .filter((tab) => opened.includes(tab))
    .map((tab) => (
      <View
        key={tab}
        collapsable={false}
        aria-hidden={tab !== selected}
        importantForAccessibility={tab === selected ? 'auto' : 'no-hide-descendants'}
        style={[StyleSheet.absoluteFill, tab !== selected && away]}
      >
        <TabInViewContext value={isInView && tab === selected}>
          <TabContent tab={tab} renderTab={renderTab as (tab: string) => ReactNode} />
        </TabInViewContext>
      </View>
    ));
}

const TabContent = memo(
  ({ tab, renderTab }: { tab: string; renderTab: (tab: string) => ReactNode }) => renderTab(tab),
);

/** On phones a view that is not displayed loses its size, and its lists their places with that. */
const away = Platform.select({
  web: { display: 'none' as const },
  default: { transform: [{ translateX: 100_000 }] },
});
