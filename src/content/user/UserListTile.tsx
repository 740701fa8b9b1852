import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { ChatAvatar } from './ChatAvatar';

interface UserListTileProps {
  user: Ref<User>;
  onTap?: () => void;
  trailing?: ReactNode;
}

/** A user as a row of a list. */
export function UserListTile({ user, onTap, trailing }: UserListTileProps) {
  const { displayName, username } = useRefValue(user);
  // `trailing` stands outside the Tappable, so its buttons take their own presses and stay usable
  // when the user part is disabled. ChatAvatar keeps its defaults here: 40 points and no corner
  // mark.
  return (
    <View style={styles.row}>
      <Tappable aria-label={displayName} onPress={onTap} disabled={!onTap} style={styles.user}>
        <ChatAvatar user={user} />
        <View style={styles.names}>
          <AppText variant="titleSmall" weight={800} color="accent" numberOfLines={1}>
            {displayName}
          </AppText>
          <AppText variant="bodySmall" color="fgMuted" numberOfLines={1}>
            {`@${username}`}
          </AppText>
        </View>
      </Tappable>
      {trailing}
    </View>
  );
}

/**
 * flex: 1 gives the user part all the width that `trailing` leaves.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm, paddingHorizontal: space.md },
  user: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 56,
    paddingVertical: space.sm,
  },
  names: { flex: 1 },
});
