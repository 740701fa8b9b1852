/*
 * Turns two spreading fingers, or a pinch reported by usePinchWheel, into the same two effects on
 * the active page: progress fades out what lies over the post, and going far enough opens its
 * zoomable. The touch handlers just watch and claim nothing, so the pager and the views inside
 * still get their gestures.
 */
import { type ReactNode, useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { OPEN_SCALE } from '@/ui/media/AppZoomableController';
import { usePinchWheel } from '@/ui/touch/usePinchWheel';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import type { FeedStage } from './FeedStage';
import { useFeedRoom } from './feedRoom';
import { PostMediaZoomState } from './PostMediaZoomState';

const LEAST_REACH = 100;

interface PinchZoomWrapperProps {
  stage: FeedStage;
  children: ReactNode;
}

/**
 * Two fingers that spread over a feed open what the post in focus shows. All that lies over the post
 * makes way for it meanwhile.
 */
export function PinchZoomWrapper({ stage, children }: PinchZoomWrapperProps) {
  const { width, height } = useFeedRoom();
  const reach = useRef(0);
  // Half the shorter side, but at least LEAST_REACH: 390 by 800 gives 195, while 180 by 300 would
  // give 90 and is raised to 100. The ref lets the listener, which is made once, see the latest
  // size.
  reach.current = Math.max(Math.min(width, height) / 2, LEAST_REACH);
  const [{ zoom, showProgress, open }] = useState(() => {
    const showProgress = (progress: number) => {
      const page = stage.activePage;
      // Once the picture is open, late progress, such as the 0 on release, must not bring the
      // overlays back.
      if (page?.zoomable && !page.zoomable.isOpen.peek()) page.fade.set(1 - progress);
    };
    const open = () => {
      const page = stage.activePage;
      // The overlays return when the promise settles, even if opening fails.
      void page?.zoomable?.open().finally(() => page.fade.set(1));
    };
    const listener = { reach: () => reach.current, onProgress: showProgress, onOpen: open };
    return { zoom: new PostMediaZoomState(listener), showProgress, open };
  });
  const box = useRef<ViewElement>(null);
  usePinchWheel(box, {
    onMove: ({ scale }, before) => {
      showProgress(Math.min(Math.max((scale - 1) / (OPEN_SCALE - 1), 0), 1));
      // Opens on the step that crosses the threshold, not on later ones beyond it.
      if (scale > OPEN_SCALE && before.scale <= OPEN_SCALE) open();
    },
    onRelease: () => showProgress(0),
  });
  // Browsers give a list that is none of JavaScript's own.
  const follow = ({ nativeEvent }: GestureResponderEvent) => zoom.follow([...nativeEvent.touches]);
  return (
    <View
      ref={box}
      onTouchStart={follow}
      onTouchMove={follow}
      onTouchEnd={follow}
      onTouchCancel={follow}
      style={styles.fill}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
