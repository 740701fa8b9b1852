import { StyleSheet, View } from 'react-native';
import { formatCountCompact } from '@/ui/format/counts';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { GridLayout } from '@/ui/lists/GridLayout';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

export interface Shortcut {
  key: string;
  label: string;
  icon: IconName;
  /** Shown beside the label. */
  count?: number;
  /** Something new waits there. */
  badge?: boolean;
  onPress: () => void;
}

/** Tiles that lead somewhere, three in a row. */
export const ShortcutGrid = ({ shortcuts }: { shortcuts: readonly Shortcut[] }) => (
  <GridLayout
    items={shortcuts}
    keyOf={({ key }) => key}
    columns={3}
    rowSpacing={space.sm}
    columnSpacing={space.sm}
    renderItem={({ key, ...shortcut }) => <ShortcutTile {...shortcut} />}
  />
);

function ShortcutTile({ label, icon, count, badge = false, onPress }: Omit<Shortcut, 'key'>) {
  const { surface, notice } = usePalette();
  return (
    <Tappable
      aria-label={badge ? `${label}, something new` : label}
      onPress={onPress}
      style={[styles.tile, { backgroundColor: surface }]}
    >
      <AppIcon name={icon} size={24} />
      <AppText variant="labelSmall" numberOfLines={1}>
        {label}
      </AppText>
      {count !== undefined && count > 0 && (
        <AppText variant="labelSmall" size={10} color="fgMuted" style={styles.count}>
          {formatCountCompact(count)}
        </AppText>
      )}
      {badge && <View style={[styles.dot, { backgroundColor: notice }]} />}
    </Tappable>
  );
}

const styles = StyleSheet.create({
  tile: {
    height: 76,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    borderRadius: radius.md,
  },
  count: { position: 'absolute', top: 6, right: 8 },
  dot: { position: 'absolute', top: 8, left: 8, width: 8, height: 8, borderRadius: radius.pill },
});
