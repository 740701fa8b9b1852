import { ActivityIndicator, StyleSheet, View } from 'react-native';

/** The colors of the app while it doesn't know yet whose theme to show. */
export const START_BACKGROUND = '#2A2731';
const PROGRESS = '#CCFF00';

export const LoadingStartView = () => (
  <View style={styles.page}>
    <ActivityIndicator accessible accessibilityLabel="Loading" size="large" color={PROGRESS} />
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
