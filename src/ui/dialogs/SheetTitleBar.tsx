import { type ReactNode, useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { PaneContext, PaneDragContext } from '@/routes/back';
import { BackButton } from '@/ui/button/BackButton';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/** The head of a sheet that shows something longer. In a pane it begins with the way back. */
export function SheetTitleBar({ title, actions }: { title: string; actions?: ReactNode }) {
  const isInPane = useContext(PaneContext) !== null;
  const drag = useContext(PaneDragContext);
  return (
    <View style={[styles.bar, isInPane && styles.inPane]} {...drag}>
      {isInPane && <BackButton />}
      <AppText variant="titleLarge" role="heading" numberOfLines={1} style={styles.title}>
        {title}
      </AppText>
      {actions}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 56,
    paddingHorizontal: space.md,
  },
  // A browser has to leave the finger to the drag.
  inPane: { gap: space.sm, paddingLeft: space.xs, touchAction: 'none' } as object,
  title: { flex: 1 },
});
