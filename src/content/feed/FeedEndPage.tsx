/*
 * Draws the page after the last post and reports once what was found there. The state of the feed
 * is boiled down to one ending, which picks both the view and the name of the analytics event. A
 * feed that is stuck offers a retry and also hooks its loadMore to the return of the connection.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { trackEvent } from '@/core/analytics';
import { ConnectivityService } from '@/services/device/ConnectivityService';
import type { FeedController } from '@/services/feeds/FeedController';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { connectionAdvice } from '@/ui/states/ApiErrorView';
import { EmptyState, IllustrationImage } from '@/ui/states/EmptyState';
import { useWhenBackOnline } from '@/ui/states/useWhenBackOnline';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { TopShade } from '../post/shades';

/**
 * These names become part of the event names, such as feed_view_empty, so renaming one changes
 * what analytics receives.
 */
type Ending = 'loading' | 'loading_more' | 'stuck' | 'empty' | 'end';

/**
 * The order matters: a refresh or a running load wins over what the last one left behind. Having
 * no posts means "empty" only after the end was reached; before that, the feed is stuck.
 */
function endingOf(feed: FeedController): Ending {
  if (feed.isRefreshing.value) return 'loading';
  if (feed.isLoadingMore.value) return 'loading_more';
  if (!feed.hasReachedEnd) return 'stuck';
  return feed.items.value.length === 0 ? 'empty' : 'end';
}

/** The last page of every feed: what comes next is on its way, did not come, or does not exist. */
export function FeedEndPage({ feed }: { feed: FeedController }) {
  const { surface } = usePalette();
  const ending = useReactive(() => endingOf(feed));
  useReportOnce(feed, ending);
  return (
    <View style={[styles.page, { backgroundColor: surface }]}>
      <TopShade />
      {draw(ending, feed)}
    </View>
  );
}

/**
 * Both loading endings look alike here and differ only in the report.
 */
function draw(ending: Ending, feed: FeedController) {
  switch (ending) {
    case 'loading':
    case 'loading_more':
      return <LoadingMascot />;
    case 'stuck':
      return <StuckFeed feed={feed} />;
    case 'empty':
      return (
        <EmptyState
          scrollable={false}
          illustration={illustrations.endOfFeed}
          message="Looks like there's no posts here..."
        />
      );
    case 'end':
      return (
        <EmptyState
          scrollable={false}
          illustration={illustrations.endOfFeed}
          message="You've found a clearing at the end of this feed."
        />
      );
  }
}

function StuckFeed({ feed }: { feed: FeedController }) {
  useWhenBackOnline(feed.loadMore);
  // Stays false while no load has failed, so the line of advice is left out. After a failure the
  // tracked online state keeps the advice up to date.
  const advice = useReactive(
    () => feed.hasFailed && connectionAdvice(ConnectivityService.instance.online.value),
  );
  return (
    <View style={styles.stuck}>
      <IllustrationImage illustration={illustrations.error} maxHeight={120} />
      <View role="alert" style={styles.lines}>
        <AppText size={15} align="center">
          Couldn't load more posts.
        </AppText>
        {advice && (
          <AppText color="fgMuted" align="center">
            {advice}
          </AppText>
        )}
      </View>
      <AppButton label="Retry" variant="outline" onPress={() => void feed.loadMore()} />
    </View>
  );
}

/** Tells analytics what the first look at this page found. */
function useReportOnce(feed: FeedController, ending: Ending): void {
  // A ref and not state, since setting it has no need to render. It lasts as long as the mounted
  // page, so coming back to the page sends no second event.
  const isReported = useRef(false);
  const isRead = useReactive(() => feed.isSettled.value && isLastPage(feed));
  useEffect(() => {
    // "loading" and "stuck" are not reported but waited out: the effect runs again with the next
    // ending, and the first one that counts is sent. "loading_more" does count.
    if (!isRead || isReported.current || ending === 'loading' || ending === 'stuck') return;
    isReported.current = true;
    trackEvent(`feed_view_${ending}`, { context: `FeedContextType.${feed.context.kind}` });
  }, [feed, ending, isRead]);
}

/**
 * The posts take the indexes 0 to length - 1, so this page has the index after them: with 12 posts
 * it is 12. In an empty feed it is 0.
 */
const isLastPage = (feed: FeedController) => feed.activeIndex.value === feed.items.value.length;

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: space.xl },
  stuck: { gap: space.md, alignItems: 'center' },
  lines: { gap: space.xs, maxWidth: 300 },
});
