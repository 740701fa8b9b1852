import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { AppText } from '@/ui/text/AppText';
import type { PaletteColor } from '@/ui/theme/palette';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

export interface ListRowProps {
  label: string;
  icon?: IconName;
  /** Shown in the icon's place. */
  leading?: ReactNode;
  showChevron?: boolean;
  /** Makes it one of several to choose from, chosen or not. */
  checked?: boolean;
  color?: PaletteColor;
  paddingHorizontal?: number;
  onPress: () => void;
}

/** One line of a menu: an icon, what it does and, when it leads on, a chevron. */
export function ListRow({ paddingHorizontal = space.lg, onPress, ...row }: ListRowProps) {
  return (
    <Tappable
      aria-label={row.label}
      {...(row.checked !== undefined && { role: 'radio', 'aria-checked': row.checked })}
      onPress={onPress}
      style={[styles.row, { paddingHorizontal }]}
    >
      {row.leading ?? (row.icon && <AppIcon name={row.icon} size={20} color={row.color} />)}
      <AppText variant="bodyLarge" color={row.color} style={styles.label}>
        {row.label}
      </AppText>
      {row.checked && <AppIcon name="check" size={20} color="accent" />}
      {row.showChevron && <AppIcon name="chevron-right" size={20} color="fgMuted" />}
    </Tappable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 48,
    gap: space.lg,
    paddingVertical: space.sm,
  },
  label: { flex: 1 },
});
