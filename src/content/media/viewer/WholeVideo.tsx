import { Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { mediaFrameSize } from '@/ui/image/mediaFrameSize';
import { useScreenSize } from '@/ui/layout/screenSize';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import type { AppVideoController } from '@/ui/video/AppVideoController';
import { AppVideoPlayer } from '@/ui/video/AppVideoPlayer';
import { VideoControlsOverlay } from '../video/VideoControlsOverlay';
import { CloseButton } from './CloseButton';
import type { ViewerProps } from './MediaViewerPage';
import { useFlight } from './useFlight';

/** A video alone, with all that one can do with it. */
export function WholeVideo({ video, from, close }: ViewerProps & { video: AppVideoController }) {
  const screen = useScreenSize();
  const { top, bottom, left, right } = useSafeAreaInsets();
  const room = { width: screen.width - left - right, height: screen.height - top - bottom };
  const { aspectRatio } = video;
  const size = mediaFrameSize({ aspectRatio, maxHeight: room.height }, room);
  const flight = useFlight(useRefValue(from), size, screen);
  const hasWayOut = useReactive(() => {
    const isWaiting = !video.isReady.value || video.isLoading.value || video.hasFailed.value;
    // While there are no controls to bring up, the way out is there all the time.
    return isWaiting || !video.controlsHidden.value || !video.isPlaying.value;
  });
  return (
    <View style={styles.page}>
      <Animated.View style={[size, flight]}>
        <AppVideoPlayer
          controller={video}
          aspectRatio={aspectRatio}
          isFullscreen
          keepScreenAwake
          Controls={VideoControlsOverlay}
        />
      </Animated.View>
      <CloseButton isShown={hasWayOut} onPress={close} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
