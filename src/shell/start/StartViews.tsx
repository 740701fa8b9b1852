import { StyleSheet, View } from 'react-native';
import { CircleProgress } from '@/ui/motion/CircleProgress';

/** The colours of the app while it doesn't know yet whose theme to show. */
export const START_BACKGROUND = '#2A2731';
const PROGRESS = '#CCFF00';

export const LoadingStartView = () => (
  <View style={styles.page}>
    <CircleProgress size={36} color={PROGRESS} />
  </View>
);

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: START_BACKGROUND,
  },
});
