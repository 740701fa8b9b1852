/*
 * Draws the look of a button without its behavior: it takes no touches and is hidden from screen
 * readers, so the element around it must handle the tap and carry the name.
 */
import { StyleSheet, View } from 'react-native';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { type ButtonLook, buttonColors } from './buttonColors';

/** Looks like a button, inside of something that is tapped as a whole. */
export function ButtonFace({ label, ...look }: ButtonLook & { label: string }) {
  // A `null` background means that the look has no fill, hence the fallback to transparent.
  const { border, background, foreground } = buttonColors(usePalette(), look);
  return (
    <View
      aria-hidden
      style={[styles.face, { borderColor: border, backgroundColor: background ?? 'transparent' }]}
    >
      <AppText variant="labelMedium" color={foreground} selectable={false}>
        {label}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  face: {
    height: 36,
    justifyContent: 'center',
    paddingHorizontal: space.lg,
    borderWidth: 1.5,
    borderRadius: radius.sm,
    pointerEvents: 'none',
  },
});
