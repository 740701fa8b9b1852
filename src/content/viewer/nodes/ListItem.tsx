import { type ReactNode, useContext } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { TextGrowth } from '@/ui/text/textGrowth';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { type RenderScope, textStyleOfLook } from '../RenderScope';

interface ListItemProps {
  marker: string;
  scope: RenderScope;
  children: ReactNode;
}

export function ListItem({ marker, scope, children }: ListItemProps) {
  const palette = usePalette();
  return (
    <View role="listitem" style={styles.row}>
      <Text
        maxFontSizeMultiplier={useContext(TextGrowth)}
        style={[textStyleOfLook(scope.look, palette), styles.marker]}
      >
        {marker}
      </Text>
      <View style={styles.content}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start' },
  marker: { minWidth: 20, paddingRight: space.xs },
  content: { flex: 1 },
});
