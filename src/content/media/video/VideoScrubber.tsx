import { useRef, useState } from 'react';
import { type GestureResponderEvent, type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { formatDurationClock } from '@/ui/format/durations';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { adjustable } from '@/ui/text/spokenValue';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { keepsFinger } from '@/ui/touch/keepsFinger';
import {
  type AppVideoController,
  AppVideoPlayerScrubberStage as Stage,
} from '@/ui/video/AppVideoController';

const THUMB = 16;

/** The length of a video as a line, on which a finger looks for a place in it. */
export function VideoScrubber({ controller }: { controller: AppVideoController }) {
  const { accent } = usePalette();
  const [width, setWidth] = useState(0);
  const drag = useDrag(controller, width);
  const view = useReactive(() => {
    const duration = controller.duration.value;
    const share = (time: number) => (duration > 0 ? Math.min(time / duration, 1) : 0);
    return {
      isReady: controller.isReady.value && duration > 0,
      duration,
      position: controller.position.value,
      played: share(controller.position.value),
      buffered: share(controller.bufferedEnd.value),
    };
  });
  if (!view.isReady) return null;
  const part = (share: number) => ({ width: share * width });
  return (
    <View
      accessible
      {...adjustable}
      aria-label="Position"
      aria-valuemin={0}
      aria-valuemax={Math.round(view.duration / 1000)}
      aria-valuenow={Math.round(view.position / 1000)}
      aria-valuetext={formatDurationClock(view.position)}
      tabIndex={0}
      onKeyDown={({ nativeEvent: { key } }: { nativeEvent: { key: string } }) => {
        if (key === 'ArrowLeft') void controller.skipBack();
        if (key === 'ArrowRight') void controller.skipForward();
      }}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent }) =>
        void (nativeEvent.actionName === 'increment'
          ? controller.skipForward()
          : controller.skipBack())
      }
      {...drag}
      style={styles.area}
    >
      <View
        style={styles.line}
        onLayout={({ nativeEvent }: LayoutChangeEvent) => setWidth(nativeEvent.layout.width)}
      >
        <View style={[styles.bar, styles.rest]} />
        <View style={[styles.bar, styles.buffered, part(view.buffered)]} />
        <View style={[styles.bar, { backgroundColor: accent }, part(view.played)]} />
        <View
          style={[styles.thumb, { backgroundColor: accent, left: view.played * width - THUMB / 2 }]}
        />
      </View>
    </View>
  );
}

/** Pauses for as long as the finger is down, and shows the place that it stands for. */
function useDrag(controller: AppVideoController, width: number) {
  const left = useRef(0);
  const target = useRef(0);
  const seek = (stage: Stage, x: number) => {
    const part = Math.min(Math.max((x - left.current) / width, 0), 1);
    target.current = Math.round(part * controller.duration.peek());
    void controller.seekWithStage(stage, target.current);
  };
  const end = () => {
    // The player tells only later that it plays again.
    const { playsAfterScrub } = controller;
    void controller.seekWithStage(Stage.end, target.current);
    controller.controlsHidden.set(playsAfterScrub);
  };
  return {
    onStartShouldSetResponder: () => true,
    ...keepsFinger(({ nativeEvent }) => {
      left.current = nativeEvent.pageX - nativeEvent.locationX + MARGIN;
      seek(Stage.start, nativeEvent.pageX);
    }),
    onResponderMove: ({ nativeEvent }: GestureResponderEvent) =>
      seek(Stage.scrub, nativeEvent.pageX),
    onResponderRelease: end,
    onResponderTerminate: end,
  };
}

const MARGIN = space.xl;

const styles = StyleSheet.create({
  area: { height: 28, paddingHorizontal: MARGIN, justifyContent: 'center' },
  line: { height: THUMB, justifyContent: 'center', pointerEvents: 'none' },
  bar: { position: 'absolute', left: 0, height: 4, borderRadius: radius.md },
  rest: { right: 0, backgroundColor: 'rgba(255, 255, 255, 0.4)' },
  buffered: { backgroundColor: 'rgba(255, 255, 255, 0.2)' },
  thumb: { position: 'absolute', width: THUMB, height: THUMB, borderRadius: THUMB / 2 },
});
