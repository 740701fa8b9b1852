import { StyleSheet, View } from 'react-native';
import { removeFriend } from '@/content/user/friendActions';
import { UserNames } from '@/content/user/UserNames';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { FriendshipState } from '@/models/userRelations';
import { unfollowUser } from '@/services/follows/follows';
import { friendshipWith } from '@/services/friends/friendshipWith';
import { AppButton } from '@/ui/button/AppButton';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

/** All that is left of an account that was banned, and the ties to it that can still be cut. */
export function BannedProfile({ user }: { user: Ref<User> }) {
  const { username, friendship, isFollowing } = useReactive(() => {
    const held = friendshipWith(user).value;
    const isFriend = held?.value.state === FriendshipState.friends;
    const { username, isFollowing } = user.value;
    return { username, friendship: isFriend ? held : null, isFollowing };
  });
  const unfollow = () =>
    void unfollowUser(user, 'profileScreen').catch((error) => showErrorGrowl(error));
  return (
    <PageFrame name={`@${username}`} title={<UserNames user={user} />}>
      <View style={styles.column}>
        <AppText size={24} align="center" color="notice" role="heading" style={styles.title}>
          This account is banned.
        </AppText>
        {friendship && (
          <Connection
            title="This user was your friend."
            advice="If you remove them from your friends list, you will no longer be able to access your chat history with them."
            label="Remove Friend"
            cut={() => removeFriend(friendship)}
          />
        )}
        {isFollowing && (
          <Connection
            title="You were following this user."
            advice="If you unfollow them now, you won't be able to follow them again."
            label="Unfollow"
            cut={unfollow}
          />
        )}
      </View>
    </PageFrame>
  );
}

interface ConnectionProps {
  title: string;
  advice: string;
  label: string;
  cut: () => void;
}

function Connection({ title, advice, label, cut }: ConnectionProps) {
  const { surface } = usePalette();
  return (
    <View style={[styles.connection, { backgroundColor: surface }]}>
      <AppText weight={700} align="center">
        {title}
      </AppText>
      <AppText align="center">{advice}</AppText>
      <AppButton label={label} capitalize={false} variant="solid" onPress={cut} />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: space.md, paddingHorizontal: space.md },
  title: { padding: space.md },
  connection: { alignItems: 'center', gap: space.md, padding: space.lg, borderRadius: radius.md },
});
