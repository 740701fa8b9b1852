import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius } from '@/ui/theme/spacing';
import { usePlacementMotion } from './dragSticker';
import type { PlacementRun, ShownZone } from './PlacementRun';

/** Outlines every place where the dragged sticker may stay. */
export function DropZones({ run }: { run: PlacementRun }) {
  const { origin } = usePlacementMotion();
  const { zones, hovered } = useReactive(() => ({
    zones: run.dragged.value ? run.zones.value : [],
    hovered: run.hoveredDropZone.value,
  }));
  const place = useAnimatedStyle(() => ({
    transform: [{ translateX: -origin.value.x }, { translateY: -origin.value.y }],
  }));
  return (
    // As large as what it holds, or WebKit leaves the outlines standing there.
    <Animated.View pointerEvents="none" style={[StyleSheet.absoluteFill, place]}>
      {zones.map((shown, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the zones stay as they are while one drags
        <Outline key={index} shown={shown} isHovered={shown === hovered} />
      ))}
    </Animated.View>
  );
}

function Outline({ shown: { rect }, isHovered }: { shown: ShownZone; isHovered: boolean }) {
  const { accent } = usePalette();
  return (
    <View
      style={[
        styles.zone,
        { left: rect.left, top: rect.top },
        { width: rect.right - rect.left, height: rect.bottom - rect.top },
        isHovered
          ? { borderColor: accent, backgroundColor: 'rgba(255, 255, 255, 0.12)' }
          : styles.waiting,
      ]}
    />
  );
}

const styles = StyleSheet.create({
  zone: { position: 'absolute', borderWidth: 4, borderRadius: radius.sm },
  waiting: { borderColor: 'rgba(255, 255, 255, 0.5)', borderStyle: 'dashed' },
});
