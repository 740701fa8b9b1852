import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { AppIcon } from '@/ui/icons/AppIcon';
import { spokenAs } from '@/ui/text/spokenAs';
import { usePalette } from '@/ui/theme/AppThemeScope';

/** The space of a picture that could not be shown, with a mark that says so. */
export function MissingImage({ style }: { style?: StyleProp<ViewStyle> }) {
  const { faint } = usePalette();
  return (
    <View {...spokenAs('img', 'Missing image')} style={[style, styles.centred]}>
      <View style={[styles.mark, styles.centred, { backgroundColor: faint }]}>
        <AppIcon name="screenshot" color="fgMuted" />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  mark: { width: 32, height: 32, borderRadius: 16 },
});
