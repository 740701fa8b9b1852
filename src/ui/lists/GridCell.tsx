import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/theme/spacing';

const GAP = space.md;

interface GridCellProps {
  /** Its place in the list. */
  index: number;
  columns: number;
  children: ReactNode;
}

/**
 * One item of a list with columns: as far from its neighbors as from the edges. The list makes all
 * cells equally wide, so those at an edge share their room with the others.
 */
export function GridCell({ index, columns, children }: GridCellProps) {
  const column = index % columns;
  const paddingLeft = (GAP * (columns - column)) / columns;
  const paddingRight = (GAP * (column + 1)) / columns;
  return <View style={[styles.cell, { paddingLeft, paddingRight }]}>{children}</View>;
}

const styles = StyleSheet.create({ cell: { paddingTop: GAP } });
