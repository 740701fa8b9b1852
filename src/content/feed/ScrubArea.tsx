import { type ReactNode, useContext, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import { EnclosingPagersContext } from '@/ui/pager/enclosingPagers';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useOwnSwipes } from '@/ui/touch/useOwnSwipes';
import {
  type AppVideoController,
  AppVideoPlayerScrubberStage as Stage,
} from '@/ui/video/AppVideoController';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import type { FeedItemController } from './FeedItemController';
import type { FeedStage } from './FeedStage';
import { useFeedRoom } from './feedRoom';
import { isLongVideo } from './longVideo';

/** How high the strip at the foot of the feed is that a finger can seek on. */
const AREA = 54;
const MARGIN = 24;
const CLEAR = 14.4;

/** The place in a video that a finger stands for, `x` points from the left of the feed. */
function scrubTarget(x: number, width: number, duration: number): number {
  const part = (x - MARGIN) / (width - 2 * MARGIN);
  return Math.trunc(duration * Math.min(Math.max(part, 0), 1));
}

interface Scrub {
  video: AppVideoController;
  page: FeedItemController | null;
  release: () => void;
  target: number;
}

interface ScrubAreaProps {
  stage: FeedStage;
  children: ReactNode;
}

/** Dragging sideways along the foot of the feed inside looks for a place in a long video. */
export function ScrubArea({ stage, children }: ScrubAreaProps) {
  const { width } = useFeedRoom();
  const video = useReactive(() => {
    const video = stage.activePage?.video.value ?? null;
    return isLongVideo(video) ? video : null;
  });
  const scrub = useRef<Scrub | null>(null);
  const { horizontal } = useContext(EnclosingPagersContext);

  const seek = (stage: Stage, x: number) => {
    if (!scrub.current) return;
    const { video } = scrub.current;
    scrub.current.target = scrubTarget(x, width, video.duration.peek());
    void video.seekWithStage(stage, scrub.current.target);
  };
  const gesture = usePanGesture({
    runOnJS: true,
    enabled: video !== null,
    maxPointers: 1,
    block: horizontal,
    hitSlop: { bottom: 0, height: AREA },
    activeOffsetX: [-CLEAR, CLEAR],
    failOffsetY: [-CLEAR, CLEAR],
    onActivate: ({ x }) => {
      if (!video) return;
      const page = stage.activePage;
      scrub.current = { video, page, release: stage.feed.hold(), target: 0 };
      // Nothing lies over the video, and over the time, while a place in it is looked for.
      page?.fade.set(0);
      seek(Stage.start, x);
    },
    onUpdate: ({ x }) => seek(Stage.scrub, x),
    onFinalize: () => {
      const ended = scrub.current;
      scrub.current = null;
      if (!ended) return;
      void ended.video.seekWithStage(Stage.end, ended.target);
      ended.page?.fade.set(1);
      ended.release();
    },
  });
  const box = useRef<ViewElement>(null);
  useOwnSwipes(box, () => scrub.current !== null);
  return (
    <GestureDetector gesture={gesture}>
      <View ref={box} style={styles.fill} collapsable={false}>
        {children}
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
