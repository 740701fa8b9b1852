import { useEffect, useRef } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { nativeDriver, useReducedMotion } from '@/ui/motion/motion';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { useSpokenHint } from '@/ui/text/useSpokenHint';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import type { FormField } from '../FormField';

interface SwitchLook {
  label: string;
  description?: string;
  disabled?: boolean;
}

interface SwitchRowProps extends SwitchLook {
  isOn: boolean;
  onChange: (isOn: boolean) => void;
}

/** A preference that is on or off, and takes effect at once. */
export function SwitchRow({
  label,
  description,
  disabled = false,
  isOn,
  onChange,
}: SwitchRowProps) {
  const spoken = useSpokenHint(description);
  return (
    <Tappable
      {...spoken.control}
      role="switch"
      aria-checked={isOn}
      aria-label={label}
      disabled={disabled}
      onPress={() => onChange(!isOn)}
      style={[styles.row, disabled && styles.disabled]}
    >
      <View style={styles.texts}>
        <AppText variant="bodyLarge">{label}</AppText>
        {!!description && (
          <AppText {...spoken.text} variant="bodySmall" color="fgMuted">
            {description}
          </AppText>
        )}
      </View>
      <Switch isOn={isOn} />
    </Tappable>
  );
}

/** The same for a field of a form. */
export function FormSwitch({ field, ...look }: SwitchLook & { field: FormField<boolean> }) {
  const isOn = useRefValue(field.value) === true;
  return <SwitchRow {...look} isOn={isOn} onChange={(next) => field.edit(next)} />;
}

function Switch({ isOn }: { isOn: boolean }) {
  const { biBg, biFg, muted } = usePalette();
  const place = useRef(new Animated.Value(isOn ? 1 : 0)).current;
  const isStill = useReducedMotion();
  useEffect(() => {
    const slide = Animated.timing(place, {
      toValue: isOn ? 1 : 0,
      duration: isStill ? 0 : 150,
      useNativeDriver: nativeDriver,
    });
    slide.start();
    return () => slide.stop();
  }, [place, isOn, isStill]);
  const translateX = place.interpolate({ inputRange: [0, 1], outputRange: [0, WIDTH - HEIGHT] });
  return (
    <View style={[styles.track, { backgroundColor: isOn ? biBg : muted }]}>
      <Animated.View
        style={[
          styles.thumb,
          { borderColor: isOn ? biFg : '#ffffff', transform: [{ translateX }] },
        ]}
      />
    </View>
  );
}

const WIDTH = 44;
const HEIGHT = 26;
const GAP = 3;
const THUMB = HEIGHT - 2 * GAP;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.lg,
    minHeight: 48,
    paddingVertical: space.sm,
    // In line with what stands above it; only the shade of a press reaches further.
    paddingHorizontal: space.xs,
    marginHorizontal: -space.xs,
    borderRadius: radius.sm,
  },
  disabled: { opacity: 0.5 },
  texts: { flex: 1, gap: space.xxs },
  // Where a browser's user has chosen the colors of everything, only borders are left of a page.
  track: {
    width: WIDTH,
    height: HEIGHT,
    padding: GAP - 1,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: radius.pill,
  },
  thumb: { width: THUMB, height: THUMB, borderWidth: THUMB / 2, borderRadius: radius.pill },
});
