import { StyleSheet, View } from 'react-native';
import { PageFrame } from '@/ui/layout/PageFrame';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';

/** A page of which nothing is known yet. */
export const LoadingPage = () => (
  <PageFrame>
    <LoadingView />
  </PageFrame>
);

/** In place of what fills the rest of a page. */
export const LoadingView = () => (
  <View style={styles.centered}>
    <LoadingMascot />
  </View>
);

const styles = StyleSheet.create({
  centered: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
