import { getPayloadMap } from '@/core/payload';
import type { Ref } from '@/core/ref';
import type { ChatHost, ChatPushes } from '@/models/chat/chatHost';
import { ChatRoomModel } from '@/models/chat/chatRoom';

/** Makes a group room of these people and lists it with the others. */
export async function addChatGroup(
  { groups }: Pick<ChatHost, 'groups'>,
  userChannel: ChatPushes,
  memberIds: readonly number[],
): Promise<Ref<ChatRoomModel>> {
  const reply = await userChannel.pushAndWait('group_add', { member_ids: memberIds });
  const { room: map } = getPayloadMap(reply.response);
  if (map == null) throw new Error('Payload returned no room');
  const room = ChatRoomModel.register(map);
  // The site also tells of it in an event, which may have come first.
  groups.updateWithChange((rooms) =>
    rooms.includes(room) ? [rooms, false] : [[...rooms, room], true],
  );
  return room;
}
