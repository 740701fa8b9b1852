import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppText } from '@/ui/text/AppText';
import { useSpokenHint } from '@/ui/text/useSpokenHint';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface ChoiceRowProps {
  role: 'checkbox' | 'radio';
  label: string;
  description?: string;
  checked: boolean;
  disabled?: boolean;
  /** Makes the chosen one of many stand out. */
  highlighted?: boolean;
  onPress: () => void;
  children?: ReactNode;
}

/** A line with a box to tick, or a dot to choose. */
export function ChoiceRow(props: ChoiceRowProps) {
  const { role, label, description, checked, disabled = false, onPress, children } = props;
  const standsOut = checked && props.highlighted;
  const spoken = useSpokenHint(description);
  return (
    <Tappable
      {...spoken.control}
      role={role}
      aria-checked={checked}
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      style={[styles.row, disabled && styles.disabled]}
    >
      <Mark round={role === 'radio'} checked={checked} />
      <View style={styles.texts}>
        <AppText
          variant="bodyLarge"
          {...(standsOut && { size: 17.6, weight: 700, color: 'accent' })}
        >
          {label}
        </AppText>
        {!!description && (
          <AppText {...spoken.text} variant="bodySmall" color="fgMuted">
            {description}
          </AppText>
        )}
        {children}
      </View>
    </Tappable>
  );
}

function Mark({ round, checked }: { round: boolean; checked: boolean }) {
  const palette = usePalette();
  const filled = { backgroundColor: palette.biBg, borderColor: palette.biBg };
  return (
    <View
      style={[
        styles.mark,
        { borderRadius: round ? radius.pill : radius.sm, borderColor: palette.fgMuted },
        checked && filled,
      ]}
    >
      {checked &&
        (round ? (
          <View style={[styles.dot, { backgroundColor: palette.biFg }]} />
        ) : (
          <AppIcon name="check" size={14} color="biFg" />
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: space.md,
    paddingVertical: space.sm,
    // In line with what stands above it; only the shade of a press reaches further.
    paddingHorizontal: space.xs,
    marginHorizontal: -space.xs,
    borderRadius: radius.sm,
  },
  disabled: { opacity: 0.5 },
  mark: {
    width: 22,
    height: 22,
    marginTop: 1,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 8, height: 8, borderRadius: radius.pill },
  texts: { flex: 1, gap: space.xxs },
});
