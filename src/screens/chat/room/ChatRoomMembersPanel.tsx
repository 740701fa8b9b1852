/*
 * Lists the members of a room as a panel over the conversation, where going back leaves the panel
 * and not the page. The rows come from the same hook and component that serve shorter member
 * lists, here without a limit.
 */
import { FlatList } from 'react-native';
import { useChatTileLayout } from '@/content/chat/ChatListTile';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel } from '@/models';
import { useBackRule } from '@/routes/back';
import { BottomRoom } from '@/ui/layout/BottomRoom';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { ChatMember, useChatMembers } from './ChatMember';
import { ChatRoomScope } from './ChatRoomScreenState';

/** Everybody in the room. */
export function ChatRoomMembersPanel({ room }: { room: Ref<ChatRoomModel> }) {
  const screen = useValueScope(ChatRoomScope);
  // Asked before the settings below, which stay as they are.
  useBackRule({ applies: () => true, run: () => screen.leavePanel(), isStep: true });
  const members = useChatMembers(room);
  // Lets the list work out where a row stands without measuring it, which holds only while each
  // row keeps the height of the shared tile layout.
  const getItemLayout = useChatTileLayout();
  return (
    <FlatList
      data={members}
      keyExtractor={(member) => String(member.peek().id)}
      getItemLayout={getItemLayout}
      renderItem={({ item }) => <ChatMember room={room} member={item} />}
      ListFooterComponent={BottomRoom}
    />
  );
}
