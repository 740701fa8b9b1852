import { memo, useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { clipped } from '@/ui/layout/clipped';
import { useScreenSize } from '@/ui/layout/screenSize';
import { type Progress, RouteMotionContext } from '@/ui/motion/routeMotion';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { RouteView } from './RouteView';
import { type RouteLayer, RouteLayers } from './routeLayers';

/**
 * Draws what is open. Browsers have no swipe back that the page must follow with the finger, and
 * the navigator that phones need for it is half as large as all else that they load first.
 */
export function RouteStack() {
  const [stack] = useState(() => new RouteLayers());
  useEffect(() => stack.follow(), [stack]);
  const layers = useRefValue(stack.layers);
  const lowestInView = layers.findLastIndex((layer) => layer.hidesBelow);
  const top = layers.findLast((layer) => !layer.isLeaving);
  return layers.map((layer, i) => {
    const next = layers[i + 1];
    return (
      <LayerView
        key={layer.route.id}
        layer={layer}
        isMoving={layer.isMoving}
        covering={next?.route.seeThrough ? undefined : next?.progress}
        isInView={i >= lowestInView}
        isOnTop={layer === top}
        isFirst={i === 0}
      />
    );
  });
}

interface LayerViewProps {
  layer: RouteLayer;
  isMoving: boolean;
  covering: Progress | undefined;
  isInView: boolean;
  isOnTop: boolean;
  isFirst: boolean;
}

const LayerView = memo((props: LayerViewProps) => {
  const { layer, isMoving, covering, isInView, isOnTop, isFirst } = props;
  // After a reload, pages below the top one are drawn only when somebody goes back to them.
  const [isDrawn, draw] = useState(isInView || isFirst);
  if (isInView && !isDrawn) draw(true);
  const { width, height } = useScreenSize();
  const motion = useMemo(
    () => ({ entering: layer.progress, covering, isMoving, width, height }),
    [layer, covering, isMoving, width, height],
  );
  return (
    <View aria-hidden={!isOnTop} style={[styles.layer, !isInView && styles.away]}>
      <RouteMotionContext value={motion}>
        {isDrawn && <RouteView route={layer.route} />}
      </RouteMotionContext>
    </View>
  );
});

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, overflow: clipped, pointerEvents: 'box-none' },
  away: { display: 'none' },
});
