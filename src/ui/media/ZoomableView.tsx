/*
 * The picture flies to the viewer from its place and back, which follows how far the route has
 * come (`useRouteMotion`, the transition `flight`). A video is lent: its `isFullscreen` keeps the
 * page below from pausing it, and `isAway` from drawing it. In a feed `PinchZoomWrapper` opens
 * whatever the post in focus shows in a `MediaItemFrame`. `npm run bench:viewer` measures it.
 */

import type { ReactNode } from 'react';
import { useMemo, useRef, useState } from 'react';
import {
  type GestureResponderEvent,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { radius } from '@/ui/theme/spacing';
import type { GripListener } from '@/ui/touch/grip';
import { keepsFinger } from '@/ui/touch/keepsFinger';
import { Tappable } from '@/ui/touch/Tappable';
import { usePinchWheel } from '@/ui/touch/usePinchWheel';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { AppZoomableController, OPEN_SCALE, type ZoomableMedia } from './AppZoomableController';
import { ZoomablePlace } from './ZoomablePlace';

interface ZoomableViewProps {
  media: ZoomableMedia;
  'aria-label': string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/**
 * Opens a picture over the whole screen when it is tapped, or when two fingers spread over it. It
 * stays in its place meanwhile, and one finger scrolls as ever.
 */
export function ZoomableView({ media, style, children, ...rest }: ZoomableViewProps) {
  const [zoomable] = useState(() => new AppZoomableController(media));
  zoomable.media = media;
  const open = () => void zoomable.open();
  const box = useRef<ViewElement>(null);
  const pinch = useMemo(() => pinchHandlers(() => void zoomable.open()), [zoomable]);
  usePinchWheel(box, useOpeningGrip(open));
  return (
    <View ref={box} {...pinch} style={[style, leavesZoom]}>
      <ZoomablePlace of={zoomable} style={styles.fill}>
        <Tappable aria-label={rest['aria-label']} onPress={open} style={styles.picture}>
          {children}
        </Tappable>
      </ZoomablePlace>
    </View>
  );
}

const useOpeningGrip = (open: () => void): GripListener => ({
  onMove: ({ scale }, before) => {
    if (scale > OPEN_SCALE && before.scale <= OPEN_SCALE) open();
  },
  onRelease: () => {},
});

function pinchHandlers(open: () => void) {
  let start: number | null = null;
  const follow = (event: GestureResponderEvent) => {
    const distance = fingerDistance(event);
    if (distance === null || start === null) {
      start = distance;
    } else if (distance > start * OPEN_SCALE) {
      // Once, until the fingers are lifted.
      start = Number.POSITIVE_INFINITY;
      open();
    }
  };
  return {
    onStartShouldSetResponderCapture: hasTwoFingers,
    onMoveShouldSetResponderCapture: hasTwoFingers,
    ...keepsFinger(follow),
    onResponderMove: follow,
    onResponderEnd: follow,
    onResponderTerminate: () => {
      start = null;
    },
  };
}

const hasTwoFingers = (event: GestureResponderEvent) => event.nativeEvent.touches.length > 1;

function fingerDistance({ nativeEvent }: GestureResponderEvent): number | null {
  const [a, b] = nativeEvent.touches;
  return a && b ? Math.max(1, Math.hypot(a.pageX - b.pageX, a.pageY - b.pageY)) : null;
}

/** Or else a browser zooms the whole page. */
const leavesZoom = { touchAction: 'pan-x pan-y' } as ViewStyle;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  picture: { flex: 1, borderRadius: radius.md },
});
