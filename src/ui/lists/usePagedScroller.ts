import { type RefObject, useEffect, useMemo, useRef, useState } from 'react';
import type {
  LayoutChangeEvent,
  NativeScrollEvent,
  NativeSyntheticEvent,
  ScrollViewInstance,
} from 'react-native';
import { EndTrigger, type ScrollMetrics } from '@/core/paging/EndTrigger';
import { ScrollToTopController } from './ScrollToTopController';

export interface Scroller {
  scrollTo(to: { y: number; animated: boolean }): void;
  /** The view itself, for what follows it frame by frame. */
  getView?(): ScrollViewInstance | null;
}

export interface PagingOptions {
  /** The list that is read, where that changes: a new one doesn't wait for requests of the old. */
  source?: unknown;
  /** Brings the list back to its top from outside. */
  controller?: ScrollToTopController;
  /** The first page is on its way. */
  isLoading?: boolean;
  hasMore?: boolean;
  onLoadMore?: () => Promise<void>;
  /** The last further page did not come: it is asked for again on demand, or on the next way down. */
  hasFailedMore?: boolean;
  /** How near the end has to be before more is asked for. */
  loadMoreDistance?: number;
  onRefresh?: () => Promise<void>;
}

/**
 * All that a paged scroller does beside drawing: it asks for more near its end, refreshes, and goes
 * to its top.
 */
export function usePagedScroller(scroller: RefObject<Scroller | null>, options: PagingOptions) {
  const { isLoading = false, hasMore = false, onLoadMore, onRefresh } = options;
  const [own] = useState(() => new ScrollToTopController());
  const controller = options.controller ?? own;
  const position = controller.scrollController;
  const [isRefreshing, setRefreshing] = useState(false);
  const [isLoadingMore, setLoadingMore] = useState(false);

  const latest = useRef(options);
  latest.current = options;
  const canLoadMore = hasMore && onLoadMore !== undefined && !isLoading && !isRefreshing;
  const mayAsk = useRef(canLoadMore);
  mayAsk.current = canLoadMore;

  const loadMore = async () => {
    setLoadingMore(true);
    try {
      await latest.current.onLoadMore?.();
    } finally {
      setLoadingMore(false);
    }
  };
  const metrics = useRef<ScrollMetrics>({ offset: 0, viewHeight: 0, contentHeight: 0 }).current;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each source has a trigger of its own
  const trigger = useMemo(
    () =>
      new EndTrigger(async () => {
        if (mayAsk.current) await loadMore();
      }, options.loadMoreDistance),
    [options.source, options.loadMoreDistance],
  );
  const hasLeftEnd = useRef(false);
  const look = () => {
    if (!mayAsk.current) return;
    if (!trigger.isNear(metrics)) hasLeftEnd.current = true;
    else if (!latest.current.hasFailedMore || hasLeftEnd.current) {
      hasLeftEnd.current = false;
      void trigger.check(metrics);
    }
  };
  useEffect(look);

  useEffect(
    () => position.attach((y) => scroller.current?.scrollTo({ y, animated: false })),
    [position, scroller],
  );

  const refresh = async () => {
    if (isRefreshing) return;
    setRefreshing(true);
    try {
      await onRefresh?.();
    } finally {
      setRefreshing(false);
    }
  };
  useEffect(() => {
    controller.startRefresh = onRefresh ? () => void refresh() : null;
    return () => {
      controller.startRefresh = null;
    };
  });

  return {
    position,
    isRefreshing,
    canLoadMore,
    // A page of the rows before may still be on its way, but nobody waits for it.
    isLoadingMore: isLoadingMore && canLoadMore,
    loadMore: () => void loadMore(),
    refresh: () => void refresh(),
    handlers: {
      scrollEventThrottle: 16,
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
        // Browsers report the end of a scroll late; a list that is hidden by then reports its top.
        if (nativeEvent.layoutMeasurement?.height === 0) return;
        position.offset = nativeEvent.contentOffset.y;
        metrics.offset = nativeEvent.contentOffset.y;
        look();
      },
      onScrollBeginDrag: position.interrupt,
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => {
        metrics.viewHeight = nativeEvent.layout.height;
        look();
      },
      onContentSizeChange: (_width: number, height: number) => {
        metrics.contentHeight = height;
        look();
      },
    },
  };
}
