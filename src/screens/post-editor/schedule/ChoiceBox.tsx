import { StyleSheet } from 'react-native';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface ChoiceBoxProps {
  label: string;
  help?: string;
  value: string;
  onPress: () => void;
}

/** A value that is chosen elsewhere: a tap leads there. */
export function ChoiceBox({ label, help, value, onPress }: ChoiceBoxProps) {
  const { surface } = usePalette();
  return (
    <Tappable
      aria-label={`${label}: ${value}`}
      onPress={onPress}
      style={[styles.box, { backgroundColor: surface }]}
    >
      <AppText variant="labelMedium" size={14}>
        {label}
      </AppText>
      {help && (
        <AppText variant="bodySmall" color="fgMuted" numberOfLines={1}>
          {help}
        </AppText>
      )}
      <AppText variant="bodyLarge" numberOfLines={1}>
        {value}
      </AppText>
    </Tappable>
  );
}

const styles = StyleSheet.create({
  box: { gap: space.sm, padding: space.lg, borderRadius: radius.md },
});
