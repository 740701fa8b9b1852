import { type ReactNode, useContext } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { TextGrowth } from '@/ui/text/textGrowth';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { type RenderScope, textStyleOfLook } from '../RenderScope';

interface ListItemProps {
  marker: string;
  /** Its text runs from right to left. */
  isFromRight: boolean;
  scope: RenderScope;
  children: ReactNode;
}

export function ListItem({ marker, isFromRight, scope, children }: ListItemProps) {
  const palette = usePalette();
  return (
    <View role="listitem" style={[styles.row, isFromRight && styles.rowFromRight]}>
      <Text
        maxFontSizeMultiplier={useContext(TextGrowth)}
        style={[
          textStyleOfLook(scope.look, palette),
          styles.marker,
          isFromRight && styles.markerAtRight,
        ]}
      >
        {marker}
      </Text>
      <View style={styles.content}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start' },
  rowFromRight: { flexDirection: 'row-reverse' },
  marker: { minWidth: 20, paddingRight: space.xs },
  markerAtRight: { paddingRight: 0, paddingLeft: space.xs, textAlign: 'right' },
  content: { flex: 1 },
});
