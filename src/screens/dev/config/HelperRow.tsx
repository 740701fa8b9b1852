/*
 * Draws a tappable row with a title and an explanation, for an action that either runs at once or,
 * marked by a chevron, opens something.
 */
import { StyleSheet, View } from 'react-native';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface HelperRowProps {
  label: string;
  description: string;
  /** Opens something, in place of acting at once. */
  leadsOn?: boolean;
  /**
   * May return anything, a promise included. The row drops the result and waits for nothing, so it
   * shows neither progress nor failure.
   */
  onPress: () => unknown;
}

export const HelperRow = ({ label, description, leadsOn = false, onPress }: HelperRowProps) => (
  <Tappable aria-label={label} onPress={() => void onPress()} style={styles.row}>
    <View style={styles.texts}>
      <AppText variant="bodyLarge">{label}</AppText>
      <AppText variant="bodySmall" color="fgMuted">
        {description}
      </AppText>
    </View>
    {leadsOn && <AppIcon name="chevron-right" size={20} color="fgMuted" />}
  </Tappable>
);

/**
 * The texts take up the free width, which makes long descriptions wrap and keeps the chevron at
 * the end of the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.lg, paddingVertical: space.md },
  texts: { flex: 1, gap: space.xxs },
});
