import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { AvatarRow } from './AvatarRow';
import { type KnownFollowersType, knownFollowersText } from './knownFollowersText';

interface KnownFollowersRowProps {
  users: readonly Ref<User>[];
  /** How many there are, with those that aren't listed; without it the text is left out. */
  count?: number;
  type?: KnownFollowersType;
  avatarSize?: number;
  hideText?: boolean;
  /** Side by side, in place of overlapping. */
  spread?: boolean;
  centered?: boolean;
}

/** The followers that the user knows, or the friends who do the same. */
export function KnownFollowersRow({
  users,
  count,
  type = 'follows',
  avatarSize = 16,
  hideText = false,
  spread = false,
  centered = false,
}: KnownFollowersRowProps) {
  const names = useReactive(() => users.map((user) => user.value.displayName));
  const text = hideText || count === undefined ? '' : knownFollowersText(type, names, count);
  return (
    <View style={[styles.row, centered && styles.centered]}>
      {users.length > 0 && (
        <AvatarRow
          users={users}
          size={avatarSize}
          step={spread ? avatarSize + space.xs : (avatarSize * 5) / 6}
        />
      )}
      {text !== '' && (
        <AppText
          variant="bodySmall"
          color="fgMuted"
          numberOfLines={2}
          align={centered && users.length === 0 ? 'center' : undefined}
          style={styles.text}
        >
          {text}
        </AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  centered: { justifyContent: 'center' },
  // A long name without a blank breaks, too.
  text: { flexShrink: 1, minWidth: 0 },
});
