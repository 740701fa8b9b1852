import { StyleSheet, View } from 'react-native';
import { popAppRoute } from '@/routes/pushRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';

/** Stands where a page is still to be built, and says so. */
export function UnbuiltScreen({ name }: { name: string }) {
  const { background } = usePalette();
  return (
    <View style={[styles.page, { backgroundColor: background }]}>
      <IllustrationImage illustration={illustrations.maintenance} />
      <AppText variant="headlineSmall" role="heading" align="center">
        This page is still being built
      </AppText>
      {__DEV__ && <AppText color="fgMuted">{name}</AppText>}
      {rootNavigator.peek().length > 1 && (
        <AppButton label="Go back" variant="outline" onPress={() => popAppRoute()} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.lg,
    padding: space.xl,
  },
});
