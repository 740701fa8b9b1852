import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { AppButton } from '@/ui/button/AppButton';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

interface SectionHeaderProps {
  title: string;
  /** Leaves names and other people's words as they wrote them. */
  keepTitle?: boolean;
  size?: number;
  /** Leads to all that the section shows a part of. */
  onShowAll?: () => void;
  /** At the end of the line. */
  trailing?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** The heading of a section. Its distance to the edges is its page's: `AppPaddingAll`, or `style`. */
export const SectionHeader = ({
  title,
  keepTitle = false,
  size = 14,
  onShowAll,
  trailing,
  style,
}: SectionHeaderProps) => (
  <View style={[styles.row, style]}>
    <AppText
      variant="titleLarge"
      size={size}
      role="heading"
      aria-level={2}
      numberOfLines={2}
      style={styles.title}
    >
      {keepTitle ? title : withCapitals(title)}
    </AppText>
    {trailing}
    {onShowAll && (
      <AppButton
        label="Show all"
        accessibilityLabel={`Show all ${title}`}
        onPress={onShowAll}
        style={styles.showAll}
      />
    )}
  </View>
);

/** "more like this" reads "More Like This". */
const withCapitals = (title: string) => title.replace(/(^|\s)\S/g, (start) => start.toUpperCase());

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  title: { flex: 1 },
  /** Its text ends where the section does. */
  showAll: { marginRight: -space.sm },
});
