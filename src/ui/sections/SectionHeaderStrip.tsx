/*
 * Draws a heading of one line, with an optional icon or other element before it, on a horizontal
 * gradient from translucent black to full transparency.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { withAlpha } from '@/core/color';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';

interface SectionHeaderStripProps {
  title: string;
  /**
   * Shown only while `leading` is null or undefined. Any other value takes its place, even
   * `false`, which draws nothing.
   */
  icon?: IconName;
  /** In the icon's place. */
  leading?: ReactNode;
}

/** Parts a long page: a title on a shade that runs out to the right. */
export function SectionHeaderStrip({ title, icon, leading }: SectionHeaderStripProps) {
  const { brightness } = usePalette();
  // The alpha is given in steps of 255: 66 makes about 0.26 on a dark theme and 31 about 0.12 on a
  // light one.
  const shade = withAlpha('#000000', (brightness === 'dark' ? 66 : 31) / 255);
  return (
    <LinearGradient
      colors={[shade, '#00000000']}
      start={{ x: 0, y: 0.5 }}
      end={{ x: 1, y: 0.5 }}
      style={styles.strip}
    >
      {leading ?? (icon && <AppIcon name={icon} size={16} />)}
      <AppText
        variant="titleMedium"
        weight={700}
        role="heading"
        aria-level={2}
        numberOfLines={1}
        style={styles.title}
      >
        {title}
      </AppText>
    </LinearGradient>
  );
}

/**
 * The height is fixed, which is why the title is held to one line: a second would not add to the
 * strip's height.
 */
const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    height: 56,
    paddingHorizontal: space.md,
  },
  title: { flex: 1 },
});
