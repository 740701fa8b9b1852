import { ScrollView } from 'react-native';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel } from '@/models';
import { BottomRoom } from '@/ui/layout/BottomRoom';
import { ChatMemberList } from './ChatMemberList';

/** Everybody in the room. */
export const ChatRoomMembersPanel = ({ room }: { room: Ref<ChatRoomModel> }) => (
  <ScrollView>
    <ChatMemberList room={room} />
    <BottomRoom />
  </ScrollView>
);
