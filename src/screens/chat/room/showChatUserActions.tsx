/*
 * Opens the action sheet of a chat user and carries out the kick. The entries are gathered in the
 * order they appear, with the caller's own between those about contact and those about moderation.
 * Who may be kicked is decided by canKick alone, from the room, the chat client and the user. The
 * kick itself asks first and goes through runOrTell, which shows a failure to the user instead of
 * throwing.
 */
import { StyleSheet, View } from 'react-native';
import { ChatAvatar } from '@/content/user/ChatAvatar';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel, ChatUserModel } from '@/models';
import { ChatRoomType } from '@/models/chat/chatRoom';
import { ChatRoleType } from '@/models/chat/chatUser';
import { currentUserIsStaff, currentUserRef } from '@/models/currentUser';
import { openChatRoom } from '@/pages/chat';
import { openUserProfile } from '@/pages/profiles';
import { siteBaseUrl } from '@/platform/addresses';
import type { ChatClient } from '@/services/chat/ChatClient';
import {
  type ActionSheetItem,
  closingFirst,
  showActionItemsSheet,
} from '@/ui/dialogs/showActionItemsSheet';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { runOrTell } from '../runOrTell';
import type { ChatRoomScreenState } from './ChatRoomScreenState';

/** Opens the menu of a user in a room. `extraItems` are for the message that was tapped. */
export async function showChatUserActions(
  screen: ChatRoomScreenState,
  room: Ref<ChatRoomModel>,
  user: Ref<ChatUserModel>,
  extraItems: readonly ActionSheetItem[] = [],
): Promise<void> {
  const { id, username, roomId } = user.peek();
  const me = currentUserRef.peek()?.peek();
  const isSelf = id === me?.id;
  // Anything empty here, for oneself, without a client or for a stranger, leaves out 'Send
  // Message' and adds the warning to the kick question.
  const friend = isSelf ? null : screen.client?.friends.byUserId(id);
  const items: ActionSheetItem[] = [];
  // `void` drops what `run` returns, so the sheet never waits for a page or a request that an
  // entry starts.
  const add = (label: string, icon: ActionSheetItem['icon'], run: () => unknown) =>
    items.push({ label, icon, onTap: () => void run() });
  if (!isSelf) add('View Profile', 'user', () => openUserProfile({ id, username }));
  // `||` and not `??`, so that a friend's room id of 0 also falls back to the one on the user.
  if (friend) add('Send Message', 'message', () => openChatRoom(friend.peek().roomId || roomId));
  items.push(...extraItems);
  if (canKick(room.peek(), screen.client, user.peek())) {
    add('Kick from Room', 'logout', () => kickFromRoom(screen, user.peek(), Boolean(friend)));
  }
  if (currentUserIsStaff()) {
    add('Moderate', 'cog', () => openInAppBrowser(`${siteBaseUrl}/moderate/users/view/${id}`));
  }
  // The list can be empty: a plain user who taps their own message while it is still being sent
  // gets no entry at all, and then no sheet opens.
  if (items.length > 0)
    await showActionItemsSheet(closingFirst(items), { title: <UserHeader user={user} /> });
}

/** Owners and moderators throw out plain members. Among strangers the site's staff stays. */
export function canKick(
  room: ChatRoomModel,
  client: Pick<ChatClient, 'currentUser'> | null,
  user: ChatUserModel,
): boolean {
  const me = client?.currentUser.peek()?.peek();
  // One who was already kicked can't be kicked again, nor can anyone kick themselves.
  if (!me || me.id === user.id || room.kickedUserIds.peek().has(user.id)) return false;
  // In these two types the permission level isn't looked at, only the roles below. Elsewhere any
  // level above 0 protects, even from the owner.
  const isPrivate = room.type === ChatRoomType.pm || room.type === ChatRoomType.closedGroup;
  if (!isPrivate && user.permissionLevel > 0) return false;
  // The one who kicks may have any role but `user`, the other must have exactly that one. So a
  // moderator can't kick another moderator, nor the owner.
  return room.roleOf(me) !== ChatRoleType.user && room.roleOf(user) === ChatRoleType.user;
}

async function kickFromRoom(
  screen: ChatRoomScreenState,
  { id, handle }: ChatUserModel,
  isFriend: boolean,
): Promise<void> {
  const question = `Are you sure you want to kick ${handle} from this room?`;
  // Starts with spaces because it is appended straight to the question.
  const warning =
    "  You're not friends with this user, so you won't be able to invite them back into this room.";
  const isSure = await showConfirmDialog({ message: isFriend ? question : question + warning });
  if (!isSure) return;
  await runOrTell(screen.channel, (channel) => channel.kickMember(id));
}

/**
 * Reads with `peek`, so the names stay as they were when the header was drawn, even if the user
 * changes while the sheet is open.
 */
const UserHeader = ({ user }: { user: Ref<ChatUserModel> }) => {
  const { displayName, handle } = user.peek();
  return (
    <View style={styles.header}>
      <ChatAvatar user={user} indicator="verified" />
      <View style={styles.names}>
        <AppText size={13} weight={700} numberOfLines={1}>
          {displayName}
        </AppText>
        <AppText size={11} color="fgMuted" numberOfLines={1}>
          {handle}
        </AppText>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  names: { flex: 1 },
});
