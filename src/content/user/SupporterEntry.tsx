import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { formatCount, formatCountCompact } from '@/ui/format/counts';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { ShockEffect } from '@/ui/sprite/ShockEffect';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { UserAvatar } from './UserAvatar';
import { showUserSheet } from './userSheet';

interface SupporterEntryProps {
  user: Ref<User>;
  /** How much they gave. */
  value: number;
  /** For all but the first of them. */
  compact?: boolean;
}

/** One of those who support a creator most. */
export function SupporterEntry({ user, value, compact = false }: SupporterEntryProps) {
  const { surface } = usePalette();
  const { username } = useRefValue(user);
  // Screen readers get the amount through formatCount, the pill through formatCountCompact, so the
  // two may be written differently. When one format changes, check the other as well.
  return (
    <Tappable
      aria-label={`@${username}, ${formatCount(value)}`}
      onPress={() => void showUserSheet(user)}
      style={styles.entry}
    >
      <UserAvatar user={user} size={compact ? 20 : 48} />
      <View style={[styles.texts, compact && styles.oneLine]}>
        <AppText variant="labelSmall" numberOfLines={compact ? 1 : 2} style={styles.name}>
          {`@${username}`}
        </AppText>
        <ShockEffect kind="wideRect">
          <View style={[styles.value, { backgroundColor: surface }]}>
            <AppText variant="labelSmall" align="center" numberOfLines={1}>
              {formatCountCompact(value, 10_000)}
            </AppText>
          </View>
        </ShockEffect>
      </View>
    </Tappable>
  );
}

/**
 * `oneLine` follows `texts` in the style list and overrides its alignment and gap, while flex: 1
 * stays in force. The pill's minWidth leaves 32 - 2 * 6 = 20 points for the amount, so shorter
 * amounts give pills of equal width.
 */
const styles = StyleSheet.create({
  entry: { flexDirection: 'row', alignItems: 'center', gap: space.sm, borderRadius: radius.sm },
  texts: { flex: 1, alignItems: 'flex-start', gap: space.xs },
  oneLine: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  name: { flexShrink: 1, minWidth: 0 },
  value: { minWidth: 32, paddingHorizontal: 6, paddingVertical: space.xxs, borderRadius: 7.5 },
});
