/*
 * Shows a feed as a vertical pager under a dark theme. FeedBody makes the stage that pages,
 * gestures and overlays share, LoadedFeed shows a mascot until the feed has loaded, and FeedPages
 * measures its box and mounts the pager with one entry per item plus an end page. The pager
 * reports its index and whether it has settled to the feed, and the feed in turn gets a handle
 * through which others can scroll or refresh.
 */
import { useCallback, useEffect, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { FeedController } from '@/services/feeds/FeedController';
import type { FeedItem } from '@/services/feeds/FeedItem';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { Pager, type PagerHandle } from '@/ui/pager/Pager';
import { useBoxSize } from '@/ui/pager/useBoxSize';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { AppContextualFeedDivider } from './AppContextualFeedDivider';
import { FeedBottomBar } from './FeedBottomBar';
import { FeedEndPage } from './FeedEndPage';
import { FeedItemPage } from './FeedItemPage';
import { FeedStage, FeedStageScope } from './FeedStage';
import { FeedRoomContext } from './feedRoom';
import { PinchZoomWrapper } from './PinchZoomWrapper';
import { ScrubArea } from './ScrubArea';
import { SpokenPosts } from './SpokenPosts';
import { useAnnouncedPosts } from './useAnnouncedPosts';
import { usePullToRefresh } from './usePullToRefresh';
import { useWatchVisibility } from './useWatchVisibility';

interface FeedViewProps {
  feed: FeedController;
  /** Runs beside the feed's own reload when the user pulls it down. */
  onRefresh?: () => void;
  /** The shell's own bar stands below the feed. */
  isInShell?: boolean;
}

/** A feed as full pages that are swiped through. It is dark under every theme. */
export const FeedView = (props: FeedViewProps) => (
  <AppThemeBuilder brightness="dark">
    <FeedBody key={props.feed.id} {...props} />
  </AppThemeBuilder>
);

function FeedBody(props: FeedViewProps) {
  const { feed } = props;
  // Made once per mount. FeedBody has the feed's id as its key, so a feed with another id gets a
  // new stage.
  const [stage] = useState(() => new FeedStage(feed));
  const box = useWatchVisibility(stage.isVisible);
  useAnnouncedPosts(stage);
  return (
    <View ref={box} style={styles.feed}>
      <LoadStateBuilder
        controller={feed.errors}
        asPage={false}
        builder={() => (
          <FeedStageScope value={stage}>
            <LoadedFeed {...props} />
          </FeedStageScope>
        )}
      />
    </View>
  );
}

/** Changes with every loaded page, so that a user who waits at the end goes on with the next post. */
class FeedEnd {
  /**
   * With 10 posts the key is "end 10"; once 10 more have loaded it is "end 20", so the end page
   * counts as a new one and the old key is gone from the entries.
   */
  readonly key: string;
  constructor(count: number) {
    this.key = `end ${count}`;
  }
}

type Entry = FeedItem | FeedEnd;

const entriesOf = (items: readonly FeedItem[]): Entry[] => [...items, new FeedEnd(items.length)];

function LoadedFeed(props: FeedViewProps) {
  const { feed } = props;
  // useSyncExternalStore subscribes anew whenever this function changes, so it keeps its identity
  // as long as the feed is the same.
  const follow = useCallback((told: () => void) => feed.isLoaded.addListener(told), [feed]);
  // Drawn at once, so that posts which were asked for ahead are there before anything is painted.
  const isLoaded = useSyncExternalStore(follow, () => feed.isLoaded.peek());
  return isLoaded ? (
    <>
      <FeedPages {...props} />
      {!props.isInShell && <FeedBottomBar feed={props.feed} />}
    </>
  ) : (
    <View style={styles.loading}>
      <LoadingMascot />
    </View>
  );
}

function FeedPages({ feed, onRefresh }: FeedViewProps) {
  const stage = useValueScope(FeedStageScope);
  const handle = useRef<PagerHandle>(null);
  // The indicator stays until the feed's reload settles; onRefresh is started first and not waited
  // for.
  const { refresh, isRefreshing, pull, onPullEnd, indicator } = usePullToRefresh(async () => {
    onRefresh?.();
    await feed.reload();
  });
  const items = useRefValue(feed.items);
  // Three items give four entries, with the end page at index 3. An empty feed still has one page,
  // its end.
  const entries = useMemo(() => entriesOf(items), [items]);
  // While there are holds the pager is disabled, just as it is during a refresh.
  const isHeld = useReactive(() => feed.holds.value.size > 0);
  const box = useRef<ViewElement>(null);
  const { width, height, onLayout } = useBoxSize(box);
  const { top } = useSafeAreaInsets();
  // A stable object keeps readers of the room from rendering again when none of its numbers has
  // changed.
  const room = useMemo(() => ({ width, height, top, bottom: 8 }), [width, height, top]);

  useEffect(() => {
    // Code that has the feed but not this view, such as SpokenPosts, turns pages through this.
    // Before the pager is mounted, scrollTo does nothing.
    feed.pager = {
      refresh,
      scrollTo: (index, { animated }) => handle.current?.scrollTo(index, animated ? 150 : 0),
    };
    // After unmount the feed must not keep a handle to a pager that is gone.
    return () => {
      feed.pager = null;
    };
  }, [feed, refresh]);

  // Kept in state so that the pager gets the same function on every render. The boundary around
  // each page keeps one that throws while rendering from taking the whole pager down.
  const [renderPage] = useState(() => (entry: Entry) => (
    <ErrorBoundary name="page of a feed">
      {entry instanceof FeedEnd ? <FeedEndPage feed={feed} /> : <FeedItemPage item={entry} />}
    </ErrorBoundary>
  ));
  // The pager waits for a measured height, because that is its page size. It starts at the feed's
  // active index rather than at the first page, which matters when the feed is mounted with a
  // later post already active.
  return (
    <View ref={box} style={styles.pages} onLayout={onLayout}>
      <SpokenPosts feed={feed} />
      <GestureHandlerRootView style={styles.pages}>
        {height > 0 && (
          <FeedRoomContext value={room}>
            <ScrubArea stage={stage}>
              <PinchZoomWrapper stage={stage}>
                <Pager
                  axis="vertical"
                  pageSize={height}
                  items={entries}
                  renderPage={renderPage}
                  initialIndex={feed.activeIndex.peek()}
                  onIndexChange={(index) => feed.onPageChanged(index)}
                  onSettledChange={(isSettled) => feed.isSettled.set(isSettled)}
                  enabled={!isRefreshing && !isHeld}
                  followsKeys
                  pull={pull}
                  onPullEnd={onPullEnd}
                  handle={handle}
                />
              </PinchZoomWrapper>
            </ScrubArea>
          </FeedRoomContext>
        )}
        <AppContextualFeedDivider stage={stage} />
        {indicator}
      </GestureHandlerRootView>
    </View>
  );
}

const styles = StyleSheet.create({
  feed: { flex: 1, backgroundColor: '#000000' },
  pages: { flex: 1 },
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
