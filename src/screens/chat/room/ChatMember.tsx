/*
 * Supplies the members of a chat room and the row that draws one of them. The hook returns live
 * references cut to an optional limit and keeps the channel watching members while its caller is
 * mounted. Each row then reads its own member and the room reactively, so a changed name or role
 * redraws without a new list. Both need a ChatRoomScope above them.
 */
import { memo, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChatListTile } from '@/content/chat/ChatListTile';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel, ChatUserModel } from '@/models';
import { ChatRoleType } from '@/models/chat/chatUser';
import { AppIcon } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { spokenAs } from '@/ui/text/spokenAs';
import { Tooltip } from '@/ui/touch/Tooltip';
import { ChatRoomScope } from './ChatRoomScreenState';
import { showChatUserActions } from './showChatUserActions';

/** The members of a room, or the first of them, complete and up to date while they are shown. */
export function useChatMembers(room: Ref<ChatRoomModel>, limit?: number): Ref<ChatUserModel>[] {
  const screen = useValueScope(ChatRoomScope);
  // Without a limit, slice(0, undefined) keeps the whole list; with a limit of 5, a room of 3
  // gives 3.
  const { members, channel } = useReactive(() => ({
    members: room.value.memberCollection.users.value.slice(0, limit),
    channel: screen.channel,
  }));
  // What watchMembers returns becomes the effect's cleanup, run on unmount or when the channel
  // changes. While there is no channel nothing is watched, and the effect runs again once one
  // appears.
  useEffect(() => channel?.watchMembers(), [channel]);
  return members;
}

const badges = {
  owner: { icon: 'crown', label: 'Room Owner' },
  moderator: { icon: 'star', label: 'Moderator' },
} as const;

interface MemberProps {
  room: Ref<ChatRoomModel>;
  member: Ref<ChatUserModel>;
}

/** A member with their role there. */
export const ChatMember = memo(({ room, member }: MemberProps) => {
  const screen = useValueScope(ChatRoomScope);
  const { name, handle, role } = useReactive(() => ({
    name: member.value.displayName,
    handle: member.value.handle,
    role: room.value.roleOf(member.value),
  }));
  // Plain users have no entry in badges, so they are sorted out before the lookup and get no
  // trailing icon.
  const badge = role === ChatRoleType.user ? null : badges[role];
  return (
    <ChatListTile
      user={member}
      title={name}
      subtitle={handle}
      onPress={() => void showChatUserActions(screen, room, member)}
      trailing={
        badge && (
          <Tooltip message={() => badge.label} trigger="tap">
            <View {...spokenAs('img', badge.label)} style={styles.badge}>
              <AppIcon name={badge.icon} size={20} color="accent" />
            </View>
          </Tooltip>
        )
      }
    />
  );
});

const styles = StyleSheet.create({ badge: { padding: 4 } });
