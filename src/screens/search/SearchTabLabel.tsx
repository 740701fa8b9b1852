import { StyleSheet, View } from 'react-native';
import { contrastingForeground } from '@/core/color';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

interface SearchTabLabelProps {
  icon: IconName;
  label: string;
  count?: string;
  isSelected: boolean;
}

/** An icon over its name; how many were found stands beside the icon, like something it says. */
export function SearchTabLabel({ icon, label, count, isSelected }: SearchTabLabelProps) {
  const { accent, foreground } = usePalette();
  const color = isSelected ? accent : foreground;
  return (
    <View style={styles.column}>
      <View>
        <AppIcon name={icon} size={20} color={color} />
        {count !== undefined && (
          <View style={[styles.count, { backgroundColor: color }]}>
            <AppText size={11} weight={700} color={contrastingForeground(color)} numberOfLines={1}>
              {count}
            </AppText>
          </View>
        )}
      </View>
      <AppText size={13} weight={700} color={color} numberOfLines={1}>
        {label}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: space.xxs },
  count: {
    position: 'absolute',
    left: 24,
    top: 1,
    paddingHorizontal: space.xs,
    borderRadius: radius.pill,
    borderBottomLeftRadius: 0,
  },
});
