import { getPayloadMap } from '@/core/payload';
import type { Ref } from '@/core/ref';
import type { ChatHost, ChatPushes } from '@/models/chat/chatHost';
import { ChatRoomModel } from '@/models/chat/chatRoom';

/**
 * Makes a group room of these people and lists it with the others. One that has come since `before`
 * was made by an earlier try, whose answer got lost.
 */
export async function addChatGroup(
  { groups }: Pick<ChatHost, 'groups'>,
  userChannel: ChatPushes,
  memberIds: readonly number[],
  before: ReadonlySet<Ref<ChatRoomModel>> = new Set(groups.peek()),
): Promise<Ref<ChatRoomModel>> {
  const made = groups
    .peek()
    .find((room) => !before.has(room) && consistsOf(room.peek(), memberIds));
  if (made) return made;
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

/** Of the user and these others. */
const consistsOf = ({ memberCount, memberCollection }: ChatRoomModel, others: readonly number[]) =>
  memberCount === others.length + 1 && others.every((id) => memberCollection.byUserId(id));
