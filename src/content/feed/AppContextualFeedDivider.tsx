/*
 * Draws the thin strip over the foot of a feed, which follows the active page of the stage. A long
 * video gets a progress bar with a knob, several media items get a segmented border, and anything
 * else leaves just the black ground. For a video, a listener on its position feeds a shared value,
 * from which the fill and the knob are moved by animated styles without a render per update. While
 * the user scrubs, the knob grows and a readout of the time appears.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { withAlpha } from '@/core/color';
import { formatDurationClock } from '@/ui/format/durations';
import { FadeInSwitch } from '@/ui/motion/FadeInSwitch';
import { SelectionBorder } from '@/ui/motion/SelectionBorder';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { onPicture } from '@/ui/text/onPicture';
import { usePalette } from '@/ui/theme/AppThemeScope';
import type { AppVideoController } from '@/ui/video/AppVideoController';
import type { FeedStage } from './FeedStage';
import { isLongVideo } from './longVideo';

/** How high the part of a video is drawn that has been seen. */
const FILL = 3;

/** At the foot of a feed: which of its pictures the post in focus shows, or how far its video is. */
export function AppContextualFeedDivider({ stage }: { stage: FeedStage }) {
  const { foreground, accent } = usePalette();
  // All reads are tracked, so a change of page, post or media item updates the strip. Without an
  // active page the index is -1, which matches no segment, and without a post in focus the count
  // is 0.
  const shown = useReactive(() => {
    const page = stage.activePage;
    const video = page?.video.value ?? null;
    const count = stage.feed.activeItem.value?.post.value?.value.media.value.length ?? 0;
    return { video: isLongVideo(video) ? video : null, count, index: page?.mediaPage.value ?? -1 };
  });
  const colors = { color: withAlpha(foreground, 0.26), selectedColor: accent };
  return (
    <View style={styles.strip}>
      <View style={styles.ground} />
      {shown.video ? (
        <FadeInSwitch of="video" duration={500}>
          <FilmProgress video={shown.video} {...colors} />
        </FadeInSwitch>
      ) : (
        shown.count > 1 && (
          <FadeInSwitch of="media" duration={500} style={styles.media}>
            <SelectionBorder count={shown.count} selected={shown.index} gap={3} {...colors} />
          </FadeInSwitch>
        )
      )}
    </View>
  );
}

interface FilmProgressProps {
  video: AppVideoController;
  color: string;
  selectedColor: string;
}

function FilmProgress({ video, color, selectedColor }: FilmProgressProps) {
  // The animated styles move by pixels, so they need the measured width of the bar; it is listed
  // as their dependency to bring a new layout into them.
  const [width, setWidth] = useState(0);
  const isScrubbing = useReactive(() => video.isScrubbing.value);
  const place = useSharedValue(fractionOf(video));
  // The effect hands back what addListener returns, so the listening ends with the component or
  // when another video comes in.
  useEffect(
    () =>
      video.position.addListener(() => {
        // While scrubbing, the bar has to stick to the finger and so jumps at once. In playback,
        // 250 ms of linear motion bridge the steps between two reported positions.
        const duration = video.isScrubbing.peek() ? 0 : 250;
        place.value = withTiming(fractionOf(video), { duration, easing: Easing.linear });
      }),
    [video, place],
  );
  // The fill is as wide as the bar and is pushed out to the left, where its parent clips it. At a
  // quarter of a bar 400 wide it moves by (0.25 - 1) * 400 = -300, which leaves 100 in view.
  const filled = useAnimatedStyle(
    () => ({ transform: [{ translateX: (place.value - 1) * width }] }),
    [width],
  );
  const knob = useAnimatedStyle(
    () => ({ transform: [{ translateX: place.value * width }] }),
    [width],
  );
  // Half the size is taken off at the left, and the top centres the knob on the 3 high bar: a size
  // of 9 gives -4.5 and -3, a size of 6 gives -3 and -1.5.
  const size = isScrubbing ? 9 : 6;
  return (
    <View
      onLayout={({ nativeEvent }: LayoutChangeEvent) => setWidth(nativeEvent.layout.width)}
      style={styles.video}
    >
      {isScrubbing && <TimeReadout video={video} />}
      <View style={[styles.track, { backgroundColor: color }]} />
      <View style={styles.fill}>
        <Animated.View style={[styles.fill, { backgroundColor: selectedColor }, filled]} />
      </View>
      <Animated.View
        style={[
          styles.knob,
          { width: size, height: size, left: -size / 2, top: (FILL - size) / 2 },
          knob,
        ]}
      />
    </View>
  );
}

/**
 * Stays between 0 and 1 even if the position runs past the end: 12 of 10 seconds gives 1. A
 * duration of 0 gives 0 instead of a division by zero. The values are peeked at, as the listener
 * decides when to read again.
 */
function fractionOf({ position, duration }: AppVideoController): number {
  const whole = duration.peek();
  return whole > 0 ? Math.min(Math.max(position.peek() / whole, 0), 1) : 0;
}

function TimeReadout({ video }: { video: AppVideoController }) {
  const text = useReactive(
    () =>
      `${formatDurationClock(video.position.value)} / ${formatDurationClock(video.duration.value)}`,
  );
  return (
    <FadeInSwitch style={styles.readout}>
      <LinearGradient
        colors={['transparent', 'rgba(0,0,0,0.54)']}
        locations={[0, 0.9]}
        style={StyleSheet.absoluteFill}
      />
      <AppText size={20} weight={700} color="#ffffff" align="center" style={onPicture.shadow}>
        {text}
      </AppText>
    </FadeInSwitch>
  );
}

/**
 * The strip takes no touches, so they reach the feed below it. The readout's -12 and -3 undo the
 * strip's own padding and let its gradient run to the edges.
 */
const styles = StyleSheet.create({
  strip: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    paddingHorizontal: 12,
    paddingBottom: 3,
    pointerEvents: 'none',
  },
  ground: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 4.5,
    backgroundColor: '#000000',
  },
  media: { paddingBottom: 0.75 },
  video: { height: FILL, justifyContent: 'center' },
  track: { height: 1.5, borderRadius: FILL },
  fill: { ...StyleSheet.absoluteFill, borderRadius: FILL, overflow: 'hidden' },
  knob: { position: 'absolute', borderRadius: 5, backgroundColor: '#ffffff' },
  readout: {
    position: 'absolute',
    left: -12,
    right: -12,
    bottom: -3,
    paddingTop: 20,
    paddingBottom: 100,
  },
});
