import { lazy, Suspense, use } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { AppText } from '@/ui/text/AppText';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';

const StyleGuide = lazy(() => import('@/screens/dev/style-guide/StyleGuide'));

const showsStyleGuide =
  Platform.OS === 'web' && globalThis.location?.pathname.startsWith('/style-guide');

export function RootApp({ started }: { started: Promise<void> }) {
  use(started);
  return (
    <AppThemeBuilder followAppTheme>
      <Suspense>{showsStyleGuide ? <StyleGuide /> : <Welcome />}</Suspense>
    </AppThemeBuilder>
  );
}

const Welcome = () => (
  <View style={styles.page}>
    <AppText variant="headlineSmall" color="#ffffff">
      Quorvel
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#111111' },
});
