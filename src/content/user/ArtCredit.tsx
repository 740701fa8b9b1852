import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { openUserProfile } from '@/pages/profiles';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { UserAvatar } from './UserAvatar';

/** The name of the artist. */
export function ArtCredit({ artist }: { artist: Ref<User> }) {
  const { username } = useRefValue(artist);
  return (
    <View style={styles.row}>
      <AppText size={13} color="fgMuted" style={styles.by}>
        Art by
      </AppText>
      <Tappable
        role="link"
        aria-label={`@${username}`}
        hitSlop={12}
        onPress={() => void openUserProfile({ user: artist, allowSelf: true })}
        style={styles.artist}
      >
        <AppText size={13} color="link" numberOfLines={1} style={styles.name}>
          {`@${username}`}
        </AppText>
        <UserAvatar user={artist} size={15} showFrame={false} markOffset={3} />
      </Tappable>
    </View>
  );
}

/**
 * The link and the name inside it both need flexShrink, as React Native's default is 0. In a
 * narrow row a long username is then cut to one line, while "Art by" keeps its full width.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  by: { flexShrink: 0 },
  artist: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderRadius: radius.sm,
  },
  name: { flexShrink: 1 },
});
