/*
 * Draws the picture of a group from its members, leaving out the current user. The first two
 * others overlap as a pair, a single one gets an ordinary avatar, and a group with nobody else
 * gets an icon.
 */
import { StyleSheet, View } from 'react-native';
import { ChatAvatar } from '@/content/user/ChatAvatar';
import type { ChatRoomModel } from '@/models';
import { currentChatHost } from '@/models/chat/chatHost';
import { AppIcon } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

/** Two of those one is with in a group. */
export function GroupFaces({ room }: { room: ChatRoomModel }) {
  const [front, back] = useReactive(() => {
    const me = currentChatHost.value?.currentUser.value?.value.id;
    // Members [me, a, b] give a in front and b behind, and [me, a] leaves `back` undefined. While
    // no current user is known, nobody is left out.
    return room.memberCollection.users.value.filter((user) => user.peek().id !== me);
  });
  if (!front) return <AppIcon name="users" size={24} color="fgMuted" />;
  if (!back) return <ChatAvatar user={front} />;
  // The front face comes second, so it is painted over the back one.
  return (
    <View style={styles.faces}>
      <View style={styles.back}>
        <ChatAvatar user={back} size={26} />
      </View>
      <View style={styles.front}>
        <ChatAvatar user={front} size={26} />
      </View>
    </View>
  );
}

/**
 * Two faces of 26 in opposite corners of a box of 40 overlap by 26 + 26 - 40 = 12 each way.
 */
const styles = StyleSheet.create({
  faces: { width: 40, height: 40 },
  back: { position: 'absolute', top: 0, right: 0 },
  front: { position: 'absolute', bottom: 0, left: 0 },
});
