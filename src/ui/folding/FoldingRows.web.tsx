/*
 * Puts the header, the pinned part and the tabs' rows into one ScrollView for the browser. A tab
 * is mounted when it is first shown; after that Activity hides it instead of unmounting it, so its
 * state survives a switch.
 */
import { Activity, useImperativeHandle, useRef, useState } from 'react';
import {
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { BrowserRows, type Nearby, useNearby } from '@/ui/lists/BrowserRows';
import { type FoldingTab, useTabRows } from './FoldingTab';
import type { FoldingRowsProps } from './foldingRowsProps';

/** The tabs that were shown stay as they are while another one is. */
export function FoldingRows(props: FoldingRowsProps) {
  const { header, pinned, barHeight, tabs, tab, scroller } = props;
  const { onContentSizeChange, ...scrollProps } = props.scrollProps;
  const view = useRef<ScrollViewInstance>(null);
  // Both methods read the ref when they are called, so they do nothing or give null while no view
  // is mounted.
  useImperativeHandle(scroller, () => ({
    scrollTo: (to) => view.current?.scrollTo(to),
    getView: () => view.current,
  }));
  const nearby = useNearby(view, onContentSizeChange);
  // Setting state while rendering makes React render again at once; the check for the key ends
  // that after one round.
  const [seen, setSeen] = useState<readonly string[]>([tab.key]);
  if (!seen.includes(tab.key)) setSeen([...seen, tab.key]);
  return (
    <ScrollView {...scrollProps} ref={view} scrollEventThrottle={100}>
      {header}
      {pinned && <View style={[styles.pinned, { top: barHeight }]}>{pinned}</View>}
      {tabs.map(
        (one) =>
          seen.includes(one.key) && (
            <Activity key={one.key} mode={one.key === tab.key ? 'visible' : 'hidden'}>
              <TabPanel tab={one} nearby={nearby} />
            </Activity>
          ),
      )}
    </ScrollView>
  );
}

/**
 * A component of its own, since useTabRows is a hook and can't be called inside the map over tabs.
 */
function TabPanel({ tab, nearby }: { tab: FoldingTab; nearby: Nearby | null }) {
  const { above, below, ...source } = useTabRows(tab);
  return (
    <View role="tabpanel" aria-label={tab.label}>
      {above}
      <BrowserRows {...source} nearby={nearby} />
      {below}
    </View>
  );
}

const styles = StyleSheet.create({
  pinned: { position: 'sticky', zIndex: 1 } as unknown as ViewStyle,
});
