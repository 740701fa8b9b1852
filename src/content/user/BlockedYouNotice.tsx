/*
 * Draws a fixed notice, an icon beside a bold line and a plain one, on the theme's surface color.
 * It doesn't check for the block itself, so the caller decides when it appears.
 */
import { StyleSheet, View } from 'react-native';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

/** Shown in place of a user's buttons when they have blocked the reader. */
export function BlockedYouNotice() {
  const { surface } = usePalette();
  // The line break sits in a string expression because JSX would fold one typed into its plain
  // text.
  return (
    <View style={[styles.notice, { backgroundColor: surface }]}>
      <AppIcon name="exclamation-circle" size={24} color="notice" />
      <AppText style={styles.text}>
        <TextSpan weight={700}>{'This user has blocked you.\n'}</TextSpan>
        You are unable to shout at them or comment on their content
      </AppText>
    </View>
  );
}

/**
 * The text takes the width that the icon leaves, so it wraps inside the box.
 */
const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.md,
    borderRadius: radius.md,
  },
  text: { flex: 1 },
});
