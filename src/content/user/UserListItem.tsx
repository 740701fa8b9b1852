import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { openUserProfile } from '@/pages/profiles';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { UserAvatar } from './UserAvatar';
import { UserFollowButton } from './UserFollowButton';

interface UserListItemProps {
  user: Ref<User>;
  showFollow?: boolean;
  /** Below the names. */
  detail?: ReactNode;
  /** After the names, and tapped together with them. */
  mark?: ReactNode;
  /** What the mark tells, for screen readers. */
  markLabel?: string;
  /** Buttons after the names, in place of the one that follows. */
  trailing?: ReactNode;
  /** In place of opening the user's profile. */
  onPress?: () => void;
}

/** A user as a row of a list. */
export function UserListItem(props: UserListItemProps) {
  const { user, showFollow = false, detail, mark, markLabel, onPress } = props;
  const { displayName, username } = useRefValue(user);
  const trailing =
    props.trailing ?? (showFollow && <UserFollowButton user={user} location="userList" />);
  return (
    <View style={[styles.row, !!trailing && styles.withButtons]}>
      <Tappable
        aria-label={[displayName, `@${username}`, markLabel].filter(Boolean).join(', ')}
        onPress={onPress ?? (() => void openUserProfile({ user, allowSelf: true }))}
        style={styles.user}
      >
        <UserAvatar user={user} size={48} />
        <View style={styles.names}>
          <AppText variant="titleSmall" size={15} weight={800} numberOfLines={2}>
            {displayName}
          </AppText>
          <AppText variant="bodySmall" size={13} color="fgMuted" numberOfLines={1}>
            {`@${username}`}
          </AppText>
          {detail}
        </View>
        {mark}
      </Tappable>
      {trailing}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  withButtons: { paddingRight: space.md },
  user: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 64,
    paddingVertical: space.sm,
    paddingHorizontal: space.md,
    borderRadius: radius.sm,
  },
  names: { flex: 1 },
});
