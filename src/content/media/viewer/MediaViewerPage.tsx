import { useEffect, useLayoutEffect } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import { hideSystemOverlays } from '@/platform/systemChrome';
import { OrientationService } from '@/services/device/OrientationService';
import type { Rect } from '@/ui/layout/screenRectOf';
import { useScreenSize } from '@/ui/layout/screenSize';
import type { ZoomableMedia } from '@/ui/media/AppZoomableController';
import { useReducedMotion } from '@/ui/motion/motion';
import { useRouteMotion } from '@/ui/motion/routeMotion';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useBarsOver } from '@/ui/theme/useBarsOver';
import { type Stage, useStage } from './useStage';
import { SmallPicture, WholePicture } from './WholePicture';
import { WholeVideo } from './WholeVideo';

export interface ViewerProps {
  stage: Stage;
  /** Where the picture stands on its page. */
  from: Ref<Rect | null>;
  isOpen: Ref<boolean>;
  close: () => void;
}

interface MediaViewerPageProps extends Omit<ViewerProps, 'stage'> {
  media: ZoomableMedia;
  /** True while the page draws the picture in place of the one below. */
  isAway?: Ref<boolean>;
  /** It came because the phone was turned, and goes when that is held upright again. */
  followsDevice?: boolean;
  /** Something else has the lower part of the screen, and a way out of its own. */
  hasPane?: boolean;
}

/** One picture or video over the whole screen, also across it, or above a pane. */
export function MediaViewerPage(props: MediaViewerPageProps) {
  const { media, isAway, followsDevice = false, hasPane = false, ...viewer } = props;
  const { stage, onLayout } = useStage({ isVideo: !!media.video, hasPane });
  const { entering, height } = useRouteMotion();
  useBarsOver('dark');
  const isStill = useReducedMotion();
  useLayoutEffect(() => {
    // Without a flight the one below stays, and this page fades in over it.
    if (isStill) return;
    isAway?.set(true);
    return () => isAway?.set(false);
  }, [isAway, isStill]);
  return (
    <View style={styles.fill} onLayout={onLayout}>
      {/* Also behind a pane, which has round corners and takes its time to come. */}
      <Animated.View style={[styles.ground, { height, opacity: entering }]} />
      {followsDevice && <WhileAcross close={viewer.close} />}
      <View style={[styles.stage, stage]}>
        {media.video ? (
          <WholeVideo video={media.video} hasPane={hasPane} stage={stage} {...viewer} />
        ) : hasPane ? (
          <SmallPicture picture={media.picture} stage={stage} from={viewer.from} />
        ) : (
          <WholePicture picture={media.picture} stage={stage} {...viewer} />
        )}
      </View>
    </View>
  );
}

function WhileAcross({ close }: { close: () => void }): null {
  const { width, height } = useScreenSize();
  const mayStay = useRefValue(OrientationService.instance.fullscreenAllowed) && width > height;
  useEffect(() => {
    if (!mayStay) close();
  }, [mayStay, close]);
  useEffect(hideSystemOverlays, []);
  return null;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  stage: { position: 'absolute' },
  ground: { position: 'absolute', top: 0, left: 0, right: 0, backgroundColor: '#000000' },
});
