import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAnimatedReaction } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { FeedView } from '@/content/feed/FeedView';
import { HomeFeedController } from '@/services/feeds/HomeFeedController';
import { currentShellStore, type HomeFeedTab, type ShellStore } from '@/services/shell/ShellStore';
import { Pager, type PagerHandle } from '@/ui/pager/Pager';
import { usePageOffset } from '@/ui/pager/PagerPage';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { HomeBar } from './HomeBar';
import { type HomeTab, homeTabs } from './homeTabs';

const TAB_CHANGE_MS = 300;

/** The home tab: what the site recommends, and what comes from those one follows. */
export function HomeFeedScreen() {
  const store = useRefValue(currentShellStore);
  return store && <HomeFeed store={store} />;
}

const indexOf = (tab: HomeFeedTab) => homeTabs.findIndex(({ key }) => key === tab);

function HomeFeed({ store }: { store: ShellStore }) {
  const [feeds] = useState(() => {
    const opened = HomeFeedController.of(store);
    // Its first posts are on their way before anything is drawn.
    opened.activeFeed;
    return opened;
  });
  const handle = useRef<PagerHandle>(null);
  const tab = useRefValue(store.homeFeedTab);

  useEffect(() => {
    store.onReselect.set('home', () => feeds.activeFeed.onReselect());
    return () => void store.onReselect.delete('home');
  }, [store, feeds]);
  useEffect(() => handle.current?.scrollTo(indexOf(tab), TAB_CHANGE_MS), [tab]);

  const [renderPage] = useState(() => ({ key }: HomeTab) => <TabPage tab={key} feeds={feeds} />);
  return (
    <View style={styles.screen}>
      <Pager
        axis="horizontal"
        items={homeTabs}
        renderPage={renderPage}
        initialIndex={indexOf(tab)}
        onIndexChange={(index) => store.homeFeedTab.set(homeTabs[index]?.key ?? 'recommended')}
        handle={handle}
      />
      <HomeBar store={store} feeds={feeds} />
    </View>
  );
}

/** A feed is first read when some of its page comes into view. */
function TabPage({ tab, feeds }: { tab: HomeFeedTab; feeds: HomeFeedController }) {
  const [isNeeded, setNeeded] = useState(() => feeds.isOpen(tab));
  const offset = usePageOffset();
  useAnimatedReaction(
    () => Math.abs(offset.value) < 1,
    (isInView) => {
      'worklet';
      if (isInView) scheduleOnRN(setNeeded, true);
    },
  );
  return (
    isNeeded && (
      <FeedView isInShell feed={feeds.feedOf(tab)} onRefresh={() => feeds.onRefresh(tab)} />
    )
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: '#000000' } });
