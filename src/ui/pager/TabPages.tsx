import { type ReactNode, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type Tab, TabBar } from '@/ui/tabs/TabBar';
import { Pager, type PagerHandle } from './Pager';

export interface TabPage extends Tab {
  page: ReactNode;
}

interface TabPagesProps {
  /** The name of the group of tabs, for screen readers. */
  name: string;
  tabs: readonly TabPage[];
  /** The key of the tab to begin with; the first one, unless told otherwise. */
  initial?: string;
  compact?: boolean;
}

const TURN_MS = 300;
const renderPage = ({ page }: TabPage) => page;

/** Lists side by side under a bar of tabs, changed by a tap or a swipe. With one there is no bar. */
export function TabPages({ name, tabs, initial, compact }: TabPagesProps) {
  const pager = useRef<PagerHandle>(null);
  const indexOf = (key?: string) =>
    Math.max(
      tabs.findIndex((tab) => tab.key === key),
      0,
    );
  const [selected, select] = useState(initial);
  return (
    <View style={styles.fill}>
      {tabs.length > 1 && (
        <TabBar
          name={name}
          tabs={tabs}
          compact={compact}
          selected={tabs[indexOf(selected)]?.key ?? ''}
          onSelect={(key) => pager.current?.scrollTo(indexOf(key), TURN_MS)}
        />
      )}
      <View style={styles.fill}>
        <Pager
          axis="horizontal"
          items={tabs}
          renderPage={renderPage}
          initialIndex={indexOf(initial)}
          onIndexChange={(index) => select(tabs[index]?.key)}
          handle={pager}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
