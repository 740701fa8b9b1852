import { ScrollView } from 'react-native';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel } from '@/models';
import { useBackRule } from '@/routes/back';
import { BottomRoom } from '@/ui/layout/BottomRoom';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { ChatMemberList } from './ChatMemberList';
import { ChatRoomScope } from './ChatRoomScreenState';

/** Everybody in the room. */
export function ChatRoomMembersPanel({ room }: { room: Ref<ChatRoomModel> }) {
  const screen = useValueScope(ChatRoomScope);
  // Asked before the settings below, which stay as they are.
  useBackRule({ applies: () => true, run: () => screen.leavePanel(), isStep: true });
  return (
    <ScrollView>
      <ChatMemberList room={room} />
      <BottomRoom />
    </ScrollView>
  );
}
