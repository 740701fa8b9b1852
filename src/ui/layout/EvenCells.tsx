import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/theme/spacing';

/** Things side by side, each as wide as the others. */
export const EvenCells = ({ children }: { children: ReactNode }) => (
  <View style={styles.row}>
    {Children.map(children, (cell) => (
      <View style={styles.cell}>{cell}</View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.md },
  cell: { flex: 1 },
});
