/*
 * Draws the heading of a room's page in one of two forms. While a panel is open its title stands
 * alone; otherwise the room's title is shown, and in a chat with one friend also their picture and
 * handle. The picture leads to the friend's profile, which first clears the pages above the root.
 */
import { StyleSheet, View } from 'react-native';
import { ChatAvatar } from '@/content/user/ChatAvatar';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel } from '@/models';
import { openUserProfile } from '@/pages/profiles';
import { popToRootRoute } from '@/routes/pushRoute';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface ChatRoomTitleProps {
  room: Ref<ChatRoomModel>;
  /** The title of the panel over the messages, in place of the friend's or group's name. */
  panelTitle: string | null;
}

/** The name of the group, or of the friend with their picture. */
export function ChatRoomTitle({ room, panelTitle }: ChatRoomTitleProps) {
  // The friend is a ref inside the room's ref. Reading the handle through `value` makes the
  // heading follow changes to the friend too, while the ref itself is passed on to the avatar.
  const { title, friend, handle } = useReactive(() => {
    const friend = room.value.pmUser;
    return { title: room.value.title, friend, handle: friend?.value.handle };
  });
  // Stands after the hook, which has to run on every drawing, with or without a panel.
  if (panelTitle) {
    return (
      <AppText variant="titleLarge" role="heading" numberOfLines={1}>
        {panelTitle}
      </AppText>
    );
  }
  const openProfile = () => {
    // The picture is drawn only where there is a friend; the check tells the type checker so
    // within this function.
    if (!friend) return;
    const { id, username } = friend.peek();
    // The order matters: a pop after the opening would take the new profile away as well.
    popToRootRoute();
    void openUserProfile({ id, username });
  };
  return (
    <View style={styles.row}>
      {friend && (
        <Tappable aria-label={`${title}'s profile`} onPress={openProfile} style={styles.face}>
          <ChatAvatar user={friend} indicator="online" />
        </Tappable>
      )}
      <View style={styles.names}>
        <AppText variant="titleLarge" size={17} weight={800} role="heading" numberOfLines={1}>
          {title}
        </AppText>
        {handle && (
          <AppText size={12} color="fgMuted" numberOfLines={1}>
            {handle}
          </AppText>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  face: { borderRadius: 20 },
  names: { flex: 1 },
});
