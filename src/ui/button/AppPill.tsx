import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { useScreenSize } from '@/ui/layout/screenSize';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface AppPillProps {
  label: string;
  /** After a slash: the channel of a community. */
  subLabel?: string;
  icon?: IconName;
  /** In the icon's place. */
  leading?: ReactNode;
  trailing?: ReactNode;
  size?: number;
  /** Something about it needs the user's attention. */
  marked?: boolean;
  onPress?: () => void;
  onDelete?: () => void;
}

/** A choice that was made, or can be: a game, a realm, a community and its channel. */
export function AppPill({
  label,
  subLabel,
  icon,
  leading,
  trailing,
  size = 15,
  marked = false,
  onPress,
  onDelete,
}: AppPillProps) {
  const { surface, notice } = usePalette();
  const borderColor = marked ? notice : 'transparent';
  // The rows that pills stand in scroll, and have no width that would end a long name.
  const maxWidth = useScreenSize().width - 2 * space.md;
  return (
    <View style={[styles.pill, { maxWidth, backgroundColor: surface, borderColor }]}>
      <Tappable
        aria-label={subLabel ? `${label} / ${subLabel}` : label}
        disabled={!onPress}
        onPress={onPress}
        style={[styles.content, onDelete && styles.beforeDelete]}
      >
        {leading ?? (icon && <AppIcon name={icon} size={Math.min(size, 16)} />)}
        <View style={styles.labels}>
          <AppText size={size} numberOfLines={1} style={styles.label}>
            {label}
          </AppText>
          {subLabel !== undefined && (
            <AppText
              size={size}
              color={marked ? 'notice' : 'fgMuted'}
              weight={marked ? 700 : undefined}
              numberOfLines={1}
              style={marked ? styles.whole : styles.label}
            >
              {/* Browsers drop a blank that a line begins with. */}
              {`\u00a0/ ${subLabel}`}
            </AppText>
          )}
        </View>
        {trailing}
      </Tappable>
      {onDelete && (
        <Tappable
          aria-label={`Remove ${label}`}
          hitSlop={space.xs}
          onPress={onDelete}
          style={styles.delete}
        >
          <AppIcon name="remove" size={12} color="fgMuted" />
        </Tappable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignSelf: 'flex-start',
    borderRadius: radius.pill,
    borderWidth: 1.5,
    overflow: 'hidden',
  },
  content: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 36,
    paddingHorizontal: space.md,
    borderRadius: radius.pill,
  },
  beforeDelete: { paddingRight: space.xs },
  labels: { flexShrink: 1, flexDirection: 'row' },
  label: { flexShrink: 1 },
  whole: { flexShrink: 0 },
  delete: { justifyContent: 'center', paddingLeft: space.xs, paddingRight: space.md },
});
