/*
 * Shows a row of tags for a user: their own dogtags first, then whether they are a friend, whether
 * that friend is online, and whether they follow the signed-in user.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { isUserOnline } from '@/models/chat/isUserOnline';
import { FriendshipState } from '@/models/userRelations';
import { friendshipWith } from '@/services/friends/friendshipWith';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppTag } from '@/ui/tag/AppTag';
import { space } from '@/ui/theme/spacing';

/** A user's tags, and how they stand to the signed-in user. */
export function UserTags({ user }: { user: Ref<User> }) {
  // The user, the friendship and the presence are read in one tracked function, so the row is
  // redrawn when one of them changes.
  const { dogtags, followsYou, isFriend, isOnline } = useReactive(() => {
    const { id, dogtags, followsYou } = user.value;
    const isFriend = friendshipWith(user).value?.value.state === FriendshipState.friends;
    // Presence is looked up for friends only, and anything but a plain `true` ends up as
    // "Offline".
    const isOnline = isFriend && isUserOnline(id) === true;
    return { dogtags, followsYou, isFriend, isOnline };
  });
  // `isOnline` needs no check of its own, as it can't be true without `isFriend`. Returning null
  // spares the parent an empty row.
  if (dogtags.length === 0 && !isFriend && !followsYou) return null;
  return (
    <View style={styles.tags}>
      {dogtags.map(({ text }) => (
        <AppTag key={text} text={text} />
      ))}
      {isFriend && <AppTag text="Friend" variant="highlight" />}
      {isFriend && (
        <AppTag
          text={isOnline ? 'Online' : 'Offline'}
          variant={isOnline ? 'highlight' : 'standard'}
        />
      )}
      {followsYou && <AppTag text="Follows You" variant="highlight" />}
    </View>
  );
}

const styles = StyleSheet.create({
  tags: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.sm },
});
