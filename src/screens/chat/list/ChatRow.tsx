/*
 * Turns a friend or a group into one tile of the chat list. The kind of model held by `chat`
 * decides the title and the picture, while the unread mark comes from the client's notifications
 * by room id. A tap opens the room, and a long press opens the actions.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChatListTile } from '@/content/chat/ChatListTile';
import { showChatRoomActions } from '@/content/chat/chatActionItems';
import type { Ref } from '@/core/ref';
import { ChatRoomModel, type ChatUserModel } from '@/models';
import type { Chattable } from '@/models/chat/chattableSort';
import { openChatRoom, openChatRoomNotificationSettingsPage } from '@/pages/chat';
import { currentChatClient } from '@/services/chat/ChatClient';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { confirmLeaveGroupChat } from '../confirmLeaveGroupChat';
import { roomIdOf } from '../roomIdOf';
import { GroupFaces } from './GroupFaces';

/** A friend or a group in the list of chats. */
export const ChatRow = memo(({ chat }: { chat: Chattable }) => {
  // Looks up just this row's room, so the row depends on a boolean and not on the whole set.
  // Without a client it is false.
  const isUnread = useComputed(
    () => currentChatClient.value?.notifications.value.has(roomIdOf(chat)) === true,
  );
  // `chat.value`, and the reads in `friendParts`, happen inside this callback, which is what makes
  // the row follow a new title or name.
  const { who, group } = useReactive(() => {
    const held = chat.value;
    const group = held instanceof ChatRoomModel ? held : null;
    return {
      group,
      who: group
        ? { title: group.title, leading: <GroupFaces room={group} /> }
        : friendParts(chat as Ref<ChatUserModel>),
    };
  });
  const showActions = () =>
    showChatRoomActions(chat, {
      openNotificationSettings: () => void openChatRoomNotificationSettingsPage(chat),
      // For a friend `group` is null and this does nothing.
      leaveGroup: () => void (group && confirmLeaveGroupChat(group)),
    });
  return (
    <ChatListTile
      {...who}
      onPress={() => void openChatRoom(roomIdOf(chat))}
      onLongPress={() => void showActions()}
      news={isUnread ? 'unread' : undefined}
      trailing={isUnread && <View style={styles.unread} />}
    />
  );
});

const friendParts = (user: Ref<ChatUserModel>) => ({
  user,
  title: user.value.displayName,
  subtitle: user.value.handle,
});

/**
 * A radius of half the size makes the dot round. With its margins it takes 10 + 3 + 3 = 16 across.
 */
const styles = StyleSheet.create({
  unread: {
    width: 10,
    height: 10,
    marginHorizontal: 3,
    borderRadius: 5,
    backgroundColor: 'rgb(241, 26, 92)',
  },
});
