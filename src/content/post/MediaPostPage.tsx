import { useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { trackFullscreenMediaSwipe } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { AppIcon } from '@/ui/icons/AppIcon';
import { NudgeFadeIn } from '@/ui/motion/NudgeFadeIn';
import { Pager, type PagerHandle } from '@/ui/pager/Pager';
import { SpokenTurns } from '@/ui/pager/SpokenTurns';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useFeedRoom } from '../feed/feedRoom';
import { PostItemFrame } from './PostItemFrame';
import { PostMediaGestures } from './PostMediaGestures';
import { PostMediaItemView } from './PostMediaItemView';
import { usePostPage } from './postPageScope';

const TURN_MS = 100;
const HINT_AFTER_MS = 1200;

interface MediaPage {
  key: string;
  item: Ref<MediaItem>;
  index: number;
}

/** The pictures of a post, each as large as it can be, next to each other. */
export function MediaPostPage() {
  const { post, feed, mediaPage } = usePostPage();
  const { width } = useFeedRoom();
  const pager = useRef<PagerHandle>(null);
  const items = useReactive(() => post.value.media.value);
  const pages = useMemo(
    () => items.map((item, index): MediaPage => ({ key: `${item.peek().id}`, item, index })),
    [items],
  );
  const [renderPage] = useState(() => ({ item, index }: MediaPage) => (
    <PostMediaItemView item={item} index={index} />
  ));

  const turnTowards = (across: number) => {
    const target = mediaPage.peek() + (across <= 0.5 ? -1 : 1);
    if (target >= 0 && target < pages.length) pager.current?.scrollTo(target, TURN_MS);
  };
  const onIndexChange = (index: number) => {
    trackFullscreenMediaSwipe(feed.context.key, index > mediaPage.peek());
    mediaPage.set(index);
  };
  const [only] = pages;
  const isAlone = pages.length === 1;
  useEffect(() => {
    if (isAlone) mediaPage.set(0);
  }, [isAlone, mediaPage]);
  return (
    <PostItemFrame>
      {/* Beside what hears taps, which would take a press of its buttons for one. */}
      {pages.length > 1 && (
        <SpokenPictures
          count={pages.length}
          onTurn={(index) => pager.current?.scrollTo(index, TURN_MS)}
        />
      )}
      <PostMediaGestures onTap={pages.length > 1 ? turnTowards : undefined}>
        {isAlone && only ? (
          renderPage(only)
        ) : (
          <Pager
            axis="horizontal"
            pageSize={width}
            items={pages}
            renderPage={renderPage}
            initialIndex={mediaPage.peek()}
            onIndexChange={onIndexChange}
            followsKeys
            handle={pager}
          />
        )}
        {pages.length > 1 && <SwipeHint />}
      </PostMediaGestures>
    </PostItemFrame>
  );
}

function SpokenPictures(props: { count: number; onTurn: (index: number) => void }) {
  const index = useRefValue(usePostPage().mediaPage);
  const name = `Picture ${index + 1} of ${props.count}`;
  return <SpokenTurns {...props} what="picture" name={name} index={index} />;
}

/** Hints once that there are more pictures to the side, unless the user has swiped already. */
function SwipeHint() {
  const page = usePostPage();
  const [isShown, setShown] = useState(false);
  const isDue = useReactive(
    () => page.isActiveItem && page.feed.isSettled.value && page.mediaPage.value === 0,
  );
  useEffect(() => {
    if (!isDue) return;
    const timer = setTimeout(() => setShown(true), HINT_AFTER_MS);
    return () => clearTimeout(timer);
  }, [isDue]);
  if (!isShown) return null;
  return (
    <View style={styles.hint}>
      <NudgeFadeIn>
        <View style={styles.arrow}>
          <AppIcon name="chevron-right" size={20} color="#ffffff" />
        </View>
      </NudgeFadeIn>
    </View>
  );
}

const styles = StyleSheet.create({
  hint: {
    position: 'absolute',
    right: 40,
    top: 0,
    bottom: '20%',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  arrow: { padding: 12, borderRadius: 22, backgroundColor: 'rgba(0, 0, 0, 0.5)' },
});
