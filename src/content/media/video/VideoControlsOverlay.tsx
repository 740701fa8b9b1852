import { StyleSheet, View } from 'react-native';
import { AppButton } from '@/ui/button/AppButton';
import { Appearing } from '@/ui/motion/Appearing';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';
import { TapAnimatedRegion } from '@/ui/touch/TapAnimatedRegion';
import type { VideoControlsProps } from '@/ui/video/VideoSurface';
import { SkipIndicator, useSkips } from './skips';
import { VideoScrubber } from './VideoScrubber';
import { VideoTimeText } from './VideoTimeText';

const BAR = 68;
const FADE_MS = 150;

/** The controls over a video that fills the screen. A tap shows them, and they hide while it plays. */
export function VideoControlsOverlay({ controller, hideChrome }: VideoControlsProps) {
  const { controlsHidden, isPlaying, isScrubbing } = controller;
  const view = useReactive(() => ({
    isPlaying: isPlaying.value,
    isScrubbing: isScrubbing.value,
    isHidden: controlsHidden.value,
  }));
  const { back, forward, skip } = useSkips(controller);
  const toggleControls = () => {
    controller.giveSound();
    if (controlsHidden.peek()) controller.showControlsForAWhile();
    else controlsHidden.set(true);
  };
  const togglePlaying = () => {
    if (isPlaying.peek()) return controller.pause();
    void controller.play();
    controlsHidden.set(true);
  };
  return (
    <View style={StyleSheet.absoluteFill}>
      <Appearing
        isShown={!hideChrome && !view.isScrubbing}
        duration={FADE_MS}
        style={[StyleSheet.absoluteFill, styles.scrim]}
      />
      <View style={styles.skips}>
        <SkipIndicator icon="backward" run={back} />
        <SkipIndicator icon="forward" run={forward} />
      </View>
      <TapAnimatedRegion
        aria-label="Show or hide the controls"
        onTap={toggleControls}
        onDoubleTap={({ x }) => skip(x < 0.5 ? 'back' : 'forward')}
        style={StyleSheet.absoluteFill}
      />
      <Appearing
        isShown={!view.isHidden && !view.isScrubbing}
        duration={view.isScrubbing ? 0 : FADE_MS}
        isTouched
        style={styles.middle}
      >
        <AppButton
          icon={view.isPlaying ? 'pause' : 'play'}
          iconSize={64}
          textColor="#ffffff"
          accessibilityLabel={view.isPlaying ? 'Pause' : 'Play'}
          onPress={togglePlaying}
          style={styles.play}
        />
      </Appearing>
      <Appearing isShown={!hideChrome} sink={BAR} isTouched style={styles.bar}>
        <VideoScrubber controller={controller} />
        <VideoTimeText controller={controller} />
      </Appearing>
    </View>
  );
}

const styles = StyleSheet.create({
  scrim: { backgroundColor: 'rgba(0, 0, 0, 0.4)' },
  skips: { ...StyleSheet.absoluteFill, bottom: 34, flexDirection: 'row', pointerEvents: 'none' },
  middle: {
    ...StyleSheet.absoluteFill,
    bottom: 34,
    alignItems: 'center',
    justifyContent: 'center',
  },
  play: { width: 64 + 2 * space.xl, height: 64 + 2 * space.xl },
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: BAR,
    justifyContent: 'flex-end',
    backgroundImage: 'linear-gradient(transparent, rgba(0, 0, 0, 0.7))',
  } as object,
});
