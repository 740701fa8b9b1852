import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/theme/spacing';
import { AppText } from './AppText';

interface OverlineTitleProps {
  /** A picture of whose page this is, at most 36 wide. */
  leading?: ReactNode;
  overline: string;
  title: string;
  overlineSize?: number;
  titleSize?: number;
  /** Stands in the middle of its line, and takes no more of it than it needs. */
  centered?: boolean;
  /** After the texts. */
  trailing?: ReactNode;
}

/** A title in two lines: whose it is or where, and what. */
export const OverlineTitle = ({
  leading,
  overline,
  title,
  overlineSize = 12,
  titleSize = 20,
  centered = false,
  trailing,
}: OverlineTitleProps) => (
  <View style={[styles.row, centered && styles.centered]}>
    {leading && <View style={styles.leading}>{leading}</View>}
    <View
      accessible
      role="heading"
      aria-label={`${overline} ${title}`}
      style={centered ? styles.texts : styles.wideTexts}
    >
      <AppText variant="labelMedium" size={overlineSize} color="fgMuted" numberOfLines={1}>
        {overline}
      </AppText>
      <AppText variant="titleLarge" size={titleSize} numberOfLines={1} style={styles.title}>
        {title}
      </AppText>
    </View>
    {trailing}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  centered: { justifyContent: 'center' },
  leading: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center' },
  texts: { flexShrink: 1 },
  wideTexts: { flex: 1 },
  /** The overline is part of the title, so they stand closer than two lines. */
  title: { marginTop: -space.xxs },
});
