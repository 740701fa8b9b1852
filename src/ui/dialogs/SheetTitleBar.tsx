import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/** The head of a sheet that shows something longer. */
export const SheetTitleBar = ({ title, actions }: { title: string; actions?: ReactNode }) => (
  <View style={styles.bar}>
    <AppText variant="titleLarge" role="heading" numberOfLines={1} style={styles.title}>
      {title}
    </AppText>
    {actions}
  </View>
);

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 56,
    paddingLeft: space.lg,
    paddingRight: space.md,
  },
  title: { flex: 1 },
});
