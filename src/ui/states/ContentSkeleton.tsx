import { StyleSheet, View } from 'react-native';
import { spokenAs } from '@/ui/text/spokenAs';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

const widths = ['100%', '100%', '100%', '60%'] as const;

/** The shape of a text that is still on its way. */
export function ContentSkeleton() {
  const { faint } = usePalette();
  return (
    <View {...spokenAs('progressbar', 'Loading')} style={styles.lines}>
      {widths.map((width, line) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: the lines never change
          key={line}
          style={[styles.line, { width, backgroundColor: faint }]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  lines: { gap: space.sm },
  line: { height: 16, borderRadius: radius.sm },
});
