import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { UserAvatar } from './UserAvatar';

const wishes = {
  follow: 'invites you to follow them!',
  join: 'is inviting you to Quorvel!',
};

interface InviterHeaderProps {
  user: Ref<User>;
  purpose: keyof typeof wishes;
}

/** The user whose invitation link was followed. */
export function InviterHeader({ user, purpose }: InviterHeaderProps) {
  const { username } = useRefValue(user);
  return (
    <View style={styles.row}>
      <UserAvatar user={user} size={56} showFrame={false} />
      <AppText variant="titleMedium" weight={400} role="heading" style={styles.text}>
        <TextSpan weight={800}>{`@${username}`}</TextSpan>
        {` ${wishes[purpose]}`}
      </AppText>
    </View>
  );
}

/**
 * On the web, minWidth 0 lets the heading get narrower than its longest word, which flexShrink
 * alone doesn't.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.md },
  text: { flexShrink: 1, minWidth: 0 },
});
