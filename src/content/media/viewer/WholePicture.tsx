import { useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { GestureDetector, GestureHandlerRootView } from 'react-native-gesture-handler';
import Reanimated from 'react-native-reanimated';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { AppImage } from '@/ui/image/AppImage';
import { mediaFrameSize } from '@/ui/image/mediaFrameSize';
import { DrawnLater } from '@/ui/pager/DrawnLater';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { TapAnimatedRegion } from '@/ui/touch/TapAnimatedRegion';
import { useFingers } from '@/ui/touch/useFingers';
import { useOwnSwipes } from '@/ui/touch/useOwnSwipes';
import { usePinchWheel } from '@/ui/touch/usePinchWheel';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { CloseButton } from './CloseButton';
import type { ViewerProps } from './MediaViewerPage';
import { useFlight } from './useFlight';
import type { Stage } from './useStage';
import { useZoom } from './useZoom';

const FIRST_MS = 2000;
const SHOWN_MS = 3000;

/** A picture alone, to be enlarged up to four times. */
export function WholePicture({ picture, stage, from, isOpen, close }: ViewerProps & PictureProps) {
  const item = useRefValue(picture);
  const size = wholeSize(item, stage);
  const [isCloseUp, setCloseUp] = useState(false);
  const [onEnlarge] = useState(() => () => setCloseUp(true));
  const { listener, style, reset } = useZoom({ picture: size, screen: stage, onEnlarge, close });
  const gesture = useFingers(listener);
  const flight = useFlight(useRefValue(from), size.width, stage);
  const button = useCloseButton();
  const box = useRef<ViewElement>(null);
  useOwnSwipes(box, () => true);
  usePinchWheel(box, listener, { takesPlainWheel: true });

  const latestReset = useRef(reset);
  latestReset.current = reset;
  // However far it was enlarged, it flies back as it came.
  useEffect(() => isOpen.addListener(() => latestReset.current()), [isOpen]);
  return (
    <GestureHandlerRootView style={styles.fill}>
      <GestureDetector gesture={gesture}>
        <View ref={box} collapsable={false} style={styles.page}>
          <Animated.View style={[size, flight]}>
            <Reanimated.View style={[styles.fill, style]}>
              <AppImage url={item.pictureUrl} alt="Picture" fit="contain" />
              {isCloseUp && (
                <AppImage
                  url={item.closeUpUrl}
                  fit="contain"
                  fallback={null}
                  keepsPixels
                  style={StyleSheet.absoluteFill}
                />
              )}
            </Reanimated.View>
          </Animated.View>
          <DrawnLater>
            <TapAnimatedRegion
              aria-label="Show or hide the button"
              onTap={() => button.toggle(SHOWN_MS)}
              onDoubleTap={() => {
                reset();
                if (!button.isShown) button.toggle(SHOWN_MS);
              }}
              style={StyleSheet.absoluteFill}
            />
          </DrawnLater>
        </View>
      </GestureDetector>
      <DrawnLater>
        <CloseButton isShown={button.isShown} onPress={close} />
      </DrawnLater>
    </GestureHandlerRootView>
  );
}

interface PictureProps {
  picture: Ref<MediaItem>;
}

/** A picture above a pane: a finger on it pulls the page down. */
export function SmallPicture({
  picture,
  stage,
  from,
}: Pick<ViewerProps, 'stage' | 'from'> & PictureProps) {
  const item = useRefValue(picture);
  const size = wholeSize(item, stage);
  const flight = useFlight(useRefValue(from), size.width, stage);
  return (
    <View style={styles.page}>
      <Animated.View style={[size, flight]}>
        <AppImage url={item.pictureUrl} alt="Picture" fit="contain" />
      </Animated.View>
    </View>
  );
}

/** As large as its stage allows, but never larger than it is. */
function wholeSize(item: MediaItem, stage: Stage) {
  const { left, right } = item.cropRect;
  return mediaFrameSize(
    {
      aspectRatio: item.cropAspectRatio,
      maxWidth: right > left ? right - left : undefined,
      maxHeight: stage.height,
    },
    stage,
  );
}

/** Shown for a while at first, and after every tap; a tap while it is there takes it away. */
function useCloseButton() {
  const [isShown, setShown] = useState(true);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const showFor = (time: number) => {
    clearTimeout(timer.current);
    setShown(true);
    timer.current = setTimeout(() => setShown(false), time);
  };
  useEffect(() => {
    timer.current = setTimeout(() => setShown(false), FIRST_MS);
    return () => clearTimeout(timer.current);
  }, []);
  return { isShown, toggle: (time: number) => (isShown ? setShown(false) : showFor(time)) };
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
