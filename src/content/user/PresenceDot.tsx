/*
 * Draws a small dot centered on a disc of the background color and tells the state to screen
 * readers as an image named Online or Offline.
 */
import { StyleSheet, View } from 'react-native';
import { spokenAs } from '@/ui/text/spokenAs';
import { usePalette } from '@/ui/theme/AppThemeScope';

/** Filled while the user is online, hollow otherwise. */
export function PresenceDot({ online }: { online: boolean }) {
  const { accent, background, fgQuarter } = usePalette();
  return (
    <View
      {...spokenAs('img', online ? 'Online' : 'Offline')}
      style={[styles.presence, { backgroundColor: background }]}
    >
      <View
        style={[
          styles.dot,
          online
            ? { backgroundColor: accent, borderColor: accent }
            : { backgroundColor: background, borderColor: fgQuarter },
        ]}
      />
    </View>
  );
}

/**
 * The disc leaves a rim of (14 - 9) / 2 = 2.5 points around the dot. The border counts within the
 * dot's 9 points, so the filled and the hollow form are equally large.
 */
const styles = StyleSheet.create({
  presence: {
    width: 14,
    height: 14,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 9, height: 9, borderRadius: 9, borderWidth: 1.5 },
});
