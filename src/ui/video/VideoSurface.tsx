import { type ComponentType, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { VideoPicture } from '@/platform/video/VideoPicture';
import { AppIcon } from '@/ui/icons/AppIcon';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useWhenBackOnline } from '@/ui/states/useWhenBackOnline';
import { AppText } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import type { AppVideoController } from './AppVideoController';

const SPINNER_GRACE_MS = 2000;

interface VideoSurfaceProps {
  controller: AppVideoController;
  Controls?: ComponentType<VideoControlsProps>;
}

export interface VideoControlsProps {
  controller: AppVideoController;
  /** Leave the picture free: the video plays and nobody touches it. */
  hideChrome: boolean;
}

/** The moving picture, and what there is to say while it doesn't move. */
export function VideoSurface({ controller, Controls }: VideoSurfaceProps) {
  useSpinnerGrace(controller);
  const state = useReactive(() => {
    const isPlaying = controller.isPlaying.value;
    const isReady = controller.isReady.value;
    const isScrubbing = controller.isScrubbing.value;
    const isWaiting = !isReady || controller.isLoading.value;
    return {
      isReady,
      hasFailed: controller.hasFailed.value,
      isFullscreen: controller.isFullscreen.value,
      showsSpinner: controller.allowSpinner.value && isWaiting && !isScrubbing && isPlaying,
      hideChrome: controller.controlsHidden.value && !isScrubbing && isPlaying,
    };
  });
  return (
    <View
      collapsable={false}
      style={[StyleSheet.absoluteFill, !state.isFullscreen && styles.clipped]}
    >
      {state.isReady && <VideoPicture video={controller.video} />}
      {state.hasFailed && <FailedVideo controller={controller} />}
      {state.showsSpinner && (
        <View style={styles.centered}>
          <CircleProgress size={32} color="highlight" />
        </View>
      )}
      {Controls && !state.showsSpinner && !state.hasFailed && (
        <Controls controller={controller} hideChrome={state.hideChrome} />
      )}
    </View>
  );
}

/** A video that starts soon never shows a spinner. */
function useSpinnerGrace(controller: AppVideoController): void {
  useEffect(() => {
    controller.allowSpinner.set(false);
    const timer = setTimeout(() => controller.allowSpinner.set(true), SPINNER_GRACE_MS);
    return () => clearTimeout(timer);
  }, [controller]);
}

/** Around a video a tap can mean something else, such as a pause. */
const keepTouch = (event: { stopPropagation: () => void }) => event.stopPropagation();

function FailedVideo({ controller }: { controller: AppVideoController }) {
  useWhenBackOnline(() => controller.playIfBrokenOff());
  return (
    <View style={styles.centered} onTouchStart={keepTouch} onPointerDown={keepTouch}>
      <Tappable
        aria-label="Play the video again"
        onPress={() => void controller.play()}
        style={styles.failed}
      >
        <AppIcon name="notice" size={20} color="#ffffff" />
        <AppText variant="labelMedium" color="#ffffff" align="center">
          {"Couldn't play this video. Tap to try again."}
        </AppText>
      </Tappable>
    </View>
  );
}

const styles = StyleSheet.create({
  clipped: { overflow: 'hidden' },
  centered: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  failed: {
    alignItems: 'center',
    gap: space.sm,
    maxWidth: '90%',
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
});
