/*
 * The header goes out of view as what is below it comes up, and leaves its title in the bar. The
 * picture lags behind the page, and the bar closes over it before it says the title. A tab is
 * made with `listTab`, from a `PagedList` and how a row is drawn, and brings its own loading,
 * failed, empty and last states. Tabs share one scroller and come back where they were left; with
 * one tab there are none to see. What changes while the header folds asks `useEnclosingFold`.
 * `/dev/styleguide/folding` shows it.
 */

import { type ReactNode, type RefObject, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { PAGE_BAR_HEIGHT } from '@/ui/layout/PageFrame';
import { PullToRefresh } from '@/ui/lists/PullToRefresh';
import type { ScrollToTopController } from '@/ui/lists/ScrollToTopController';
import { type Scroller, usePagedScroller } from '@/ui/lists/usePagedScroller';
import { useBoxSize } from '@/ui/pager/useBoxSize';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { TabBar } from '@/ui/tabs/TabBar';
import { usePalette } from '@/ui/theme/AppThemeScope';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { FoldingBar } from './FoldingBar';
import { FoldingPicture } from './FoldingPicture';
import { FoldingRows } from './FoldingRows';
import type { FoldingTab } from './FoldingTab';
import { FoldContext, useFold, useHasFolded } from './fold';
import { useTabPlaces } from './useTabPlaces';

interface FoldingPageProps {
  /** The name of the thing that the page shows. The bar says it once the header is out of view. */
  title: string;
  /** At the right end of the bar. */
  actions?: ReactNode;
  /** Reaches up behind the bar. */
  picture: ReactNode;
  /** Follows the picture, and may overlap it. */
  header: ReactNode;
  tabs: readonly [FoldingTab, ...FoldingTab[]];
  /** The key of the tab to show; the first one, unless told otherwise. */
  selected?: string;
  onSelect?: (key: string) => void;
  /** Stays in view below the bar, in place of the tabs; null for nothing. */
  pinned?: ReactNode;
  /** Runs beside the refresh of the list that is shown. */
  onRefresh?: () => Promise<void>;
  /** Brings the page back to its top from outside. */
  controller?: ScrollToTopController;
}

const LOOK_AHEAD = 364;

/**
 * The page of somebody or something: a header that folds away as the lists below it come up, in one
 * scroller with them. Every tab comes back where it was left.
 */
export function FoldingPage(props: FoldingPageProps) {
  const { title, actions, picture, header, tabs, onSelect } = props;
  const { background } = usePalette();
  const barHeight = PAGE_BAR_HEIGHT + useSafeAreaInsets().top;
  const tab = tabs.find(({ key }) => key === props.selected) ?? tabs[0];
  const scroller = useRef<Scroller>(null);
  const headerBox = useRef<ViewElement>(null);
  const { onLayout, ...headerSize } = useBoxSize(headerBox);
  const pictureBox = useRef<ViewElement>(null);
  const { onLayout: onPictureLayout, ...pictureSize } = useBoxSize(pictureBox);
  const [viewHeight, setViewHeight] = useState(0);
  const fold = useFold(scroller, {
    height: Math.max(headerSize.height - barHeight, 0),
    pictureHeight: Math.max(pictureSize.height - barHeight, 0),
  });
  const isFolded = useHasFolded(fold, fold.height);

  const paging = useListPaging(scroller, tab, props);
  const { handlers } = paging;
  useTabPlaces({ scroller, tab: tab.key, position: paging.position, fold });
  const ownPinned = useMemo(
    () =>
      tabs.length > 1 && (
        <TabBar name={title} tabs={tabs} selected={tab.key} onSelect={(key) => onSelect?.(key)} />
      ),
    [title, tabs, tab.key, onSelect],
  );
  const pinned = props.pinned === undefined ? ownPinned : props.pinned;
  return (
    <FoldContext value={fold}>
      <View style={[styles.page, { backgroundColor: background }]}>
        {/* First, since keys and screen readers come to it before the whole list. */}
        <FoldingBar
          {...{ title, actions, isFolded, fold }}
          onTitlePress={() => paging.position.glideToTop()}
        />
        <FoldingRows
          {...{ barHeight, fold, isFolded, tabs, tab, scroller }}
          header={
            <View ref={headerBox} onLayout={onLayout}>
              <FoldingPicture
                box={pictureBox}
                onLayout={onPictureLayout}
                height={pictureSize.height}
                fold={fold}
              >
                {picture}
              </FoldingPicture>
              {header}
            </View>
          }
          pinned={pinned && <View style={{ backgroundColor: background }}>{pinned}</View>}
          scrollProps={{
            ...handlers,
            onLayout: (event) => {
              setViewHeight(event.nativeEvent.layout.height);
              handlers.onLayout(event);
            },
            // Also under a short list the header can fold, so that no change of tab moves it.
            contentContainerStyle: { minHeight: viewHeight + fold.height },
            refreshControl: (
              <PullToRefresh
                refreshing={paging.isRefreshing}
                onRefresh={paging.refresh}
                progressViewOffset={barHeight}
              />
            ),
          }}
        />
      </View>
    </FoldContext>
  );
}

/** Reads the list of the tab that is shown, as one scrolls through it. */
function useListPaging(
  scroller: RefObject<Scroller | null>,
  { list }: FoldingTab,
  { onRefresh, controller }: Pick<FoldingPageProps, 'onRefresh' | 'controller'>,
) {
  useEffect(() => {
    if (list && !list.isLoaded.peek()) void list.refresh();
  }, [list]);
  const now = useReactive(() => ({
    isLoading: list ? !list.isLoaded.value : false,
    hasMore: list?.hasMore.value,
    hasFailedMore: list?.hasFailedMore.value,
  }));
  return usePagedScroller(scroller, {
    ...now,
    controller,
    source: list,
    loadMoreDistance: LOOK_AHEAD,
    onLoadMore: list?.loadMore,
    onRefresh: async () => {
      await Promise.all([onRefresh?.(), list?.refresh()]);
    },
  });
}

const styles = StyleSheet.create({ page: { flex: 1, overflow: 'hidden' } });
