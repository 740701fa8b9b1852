import { Animated, StyleSheet, View } from 'react-native';
import { mediaFrameSize } from '@/ui/image/mediaFrameSize';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import type { AppVideoController } from '@/ui/video/AppVideoController';
import { AppVideoPlayer } from '@/ui/video/AppVideoPlayer';
import { SilentNotice } from '../video/SilentNotice';
import { VideoControlsOverlay } from '../video/VideoControlsOverlay';
import { CloseButton } from './CloseButton';
import type { ViewerProps } from './MediaViewerPage';
import { useFlight } from './useFlight';

interface WholeVideoProps extends ViewerProps {
  video: AppVideoController;
  hasPane: boolean;
}

/** A video alone, with all that one can do with it. */
export function WholeVideo({ video, stage, from, hasPane, close }: WholeVideoProps) {
  const { aspectRatio } = video;
  const size = mediaFrameSize({ aspectRatio, maxHeight: stage.height }, stage);
  const flight = useFlight(useRefValue(from), size.width, stage);
  const hasWayOut = useReactive(() => {
    const isWaiting = !video.isReady.value || video.isLoading.value || video.hasFailed.value;
    // The close button stays until the video's controls can be shown.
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
      <SilentNotice controller={video} />
      {!hasPane && <CloseButton isShown={hasWayOut} onPress={close} />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
