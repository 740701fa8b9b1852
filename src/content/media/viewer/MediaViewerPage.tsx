import { useEffect, useLayoutEffect } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import { hideSystemOverlays } from '@/platform/systemChrome';
import { OrientationService } from '@/services/device/OrientationService';
import type { Rect } from '@/ui/layout/screenRectOf';
import { useScreenSize } from '@/ui/layout/screenSize';
import type { ZoomableMedia } from '@/ui/media/AppZoomableController';
import { useRouteMotion } from '@/ui/motion/routeMotion';
import { useBarsOver } from '@/ui/theme/useBarsOver';
import { WholePicture } from './WholePicture';
import { WholeVideo } from './WholeVideo';

export interface ViewerProps {
  /** Where the picture stands on its page. */
  from: Ref<Rect | null>;
  isOpen: Ref<boolean>;
  close: () => void;
}

interface MediaViewerPageProps extends ViewerProps {
  media: ZoomableMedia;
  /** True while the page draws the picture in place of the one below. */
  isAway?: Ref<boolean>;
  /** It came because the phone was turned, and goes when that is held upright again. */
  followsDevice?: boolean;
}

/** One picture or video over the whole screen, also across it. */
export function MediaViewerPage(props: MediaViewerPageProps) {
  const { media, isAway, followsDevice = false, ...viewer } = props;
  const { entering } = useRouteMotion();
  useBarsOver('dark');
  useLayoutEffect(() => {
    isAway?.set(true);
    return () => isAway?.set(false);
  }, [isAway]);
  useEffect(() => {
    const holder = OrientationService.instance.acquire();
    return () => OrientationService.instance.release(holder);
  }, []);
  return (
    <View style={styles.fill}>
      <Animated.View style={[StyleSheet.absoluteFill, styles.ground, { opacity: entering }]} />
      {followsDevice && <WhileAcross close={viewer.close} />}
      {media.video ? (
        <WholeVideo video={media.video} {...viewer} />
      ) : (
        <WholePicture picture={media.picture} {...viewer} />
      )}
    </View>
  );
}

function WhileAcross({ close }: { close: () => void }): null {
  const { width, height } = useScreenSize();
  const isUpright = width <= height;
  useEffect(() => {
    if (isUpright) close();
  }, [isUpright, close]);
  useEffect(hideSystemOverlays, []);
  return null;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  ground: { backgroundColor: '#000000' },
});
