/*
 * Sets a leading part, a column of content and an optional icon side by side within a single
 * Tappable. The column takes the width that is left, which pushes the icon to the far end.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface TappableRowProps {
  /** The name of the whole row for screen readers. */
  label: string;
  leading: ReactNode;
  children: ReactNode;
  subtitle?: ReactNode;
  trailing?: IconName;
  alignItems?: ViewStyle['alignItems'];
  /**
   * Without it the row is disabled and has no button role.
   */
  onPress?: () => void;
}

/** A picture, some lines beside it and perhaps a sign at the end, as one thing to tap. */
export function TappableRow({
  label,
  leading,
  children,
  subtitle,
  trailing,
  alignItems = 'flex-start',
  onPress,
}: TappableRowProps) {
  return (
    <Tappable
      aria-label={label}
      disabled={!onPress}
      role={onPress ? 'button' : undefined}
      onPress={onPress}
      style={[styles.row, { alignItems }]}
    >
      <View style={styles.side}>{leading}</View>
      <View style={styles.content}>
        {children}
        {subtitle && <View style={styles.subtitle}>{subtitle}</View>}
      </View>
      {trailing && (
        <View style={styles.side}>
          <AppIcon name={trailing} size={20} color="fgMuted" />
        </View>
      )}
    </Tappable>
  );
}

/**
 * Both sides are at least 48 high and centre what they hold, so under the default `flex-start` a
 * small trailing icon is level with the middle of a 48-high picture, not its top.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.md },
  side: { minHeight: 48, justifyContent: 'center' },
  content: { flex: 1 },
  subtitle: { marginTop: space.xs },
});
