/*
 * Draws shortcuts as tappable tiles in a grid that fills its rows from the given array. An item's
 * `key` goes to the grid alone, and the rest of the shortcut is spread onto its tile. A tile
 * stacks an icon over a one-line label and has one corner left for a number: a badge takes it
 * whenever there is one, and the plain count shows only without a badge.
 */
import { StyleSheet, View } from 'react-native';
import { formatCountCompact } from '@/ui/format/counts';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { GridLayout } from '@/ui/lists/GridLayout';
import { AppText } from '@/ui/text/AppText';
import { TightTexts } from '@/ui/text/textGrowth';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { elevation4Shadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

export interface Shortcut {
  /**
   * Taken off before the rest is spread onto the tile, since React keeps `key` for itself and
   * doesn't hand it on as a prop.
   */
  key: string;
  label: string;
  icon: IconName;
  /** How many there are. */
  count?: number;
  /** How many new ones wait there; 0 for something new that isn't counted. */
  badge?: number;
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

/**
 * The badge is compared with undefined because 0 has a meaning of its own. For the label "Mail", a
 * badge of 3 is read out as "Mail, 3 new", 0 as "Mail, something new", and none as "Mail". A count
 * of 0 is not drawn.
 */
function ShortcutTile({ label, icon, count, badge, onPress }: Omit<Shortcut, 'key'>) {
  const { surface } = usePalette();
  return (
    <Tappable
      aria-label={badge === undefined ? label : `${label}, ${badge || 'something'} new`}
      onPress={onPress}
      style={[styles.tile, { backgroundColor: surface }]}
    >
      <AppIcon name={icon} size={24} />
      <TightTexts>
        <AppText variant="labelSmall" numberOfLines={1}>
          {label}
        </AppText>
      </TightTexts>
      {badge === undefined && count !== undefined && count > 0 && (
        <AppText variant="labelSmall" size={10} color="fgMuted" style={styles.count}>
          {formatCountCompact(count)}
        </AppText>
      )}
      {badge !== undefined && <NewBadge count={badge} />}
    </Tappable>
  );
}

const NewBadge = ({ count }: { count: number }) =>
  count === 0 ? (
    <View style={[styles.badge, styles.dot]} />
  ) : (
    <View style={[styles.badge, styles.pill]}>
      <AppText variant="labelSmall" color="#ffffff">
        {formatCountCompact(count)}
      </AppText>
    </View>
  );

/**
 * Count and badge are placed absolutely, so they take no room and the icon and label stay centred.
 */
const styles = StyleSheet.create({
  tile: {
    height: 76,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    borderRadius: radius.md,
  },
  count: { position: 'absolute', top: 6, right: 8 },
  badge: {
    position: 'absolute',
    top: 8,
    right: 8,
    borderRadius: radius.pill,
    backgroundColor: '#f11a5c',
    boxShadow: elevation4Shadows,
  },
  dot: { width: 12, height: 12 },
  pill: { paddingHorizontal: space.xs, paddingVertical: 1 },
});
