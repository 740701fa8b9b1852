import { isMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { serverNow } from '@/core/serverTime';
import { type ChatPushes, currentChatHost } from '@/models/chat/chatHost';
import { ChatMessageModel } from '@/models/chat/chatMessage';
import type { ChatRoomModel } from '@/models/chat/chatRoom';
import type { MessageRef } from '@/models/chat/messageOrder';
import { loadMessagesUntil } from './olderMessages';

const logger = new AppLogger('ChatClient');

/** Shows a new message in the room and sends it. `content` is a document in JSON text. */
export async function queueMessage(
  channel: ChatPushes,
  room: ChatRoomModel,
  content: string,
): Promise<void> {
  const user = currentChatHost.peek()?.currentUser.peek();
  if (!user) {
    logger.warning("No chat user, can't queue message.", { roomId: room.id });
    return;
  }
  await sendMessage(channel, room, room.createOutgoingMessage(content, user));
}

/**
 * Sends a message again that could not be sent. No answer doesn't mean that it never arrived, so the
 * site is asked for it first.
 */
export async function resendMessage(
  channel: ChatPushes,
  room: ChatRoomModel,
  message: MessageRef,
): Promise<void> {
  if (!room.outgoingMessages.peek().has(message) || !room.messageState(message).sendFailed) return;
  room.startSending(message, 'asked for');
  try {
    if (await hasArrived(channel, room, message)) return room.endSending(message, false);
  } catch {
    return room.endSending(message, true);
  }
  await sendMessage(channel, room, message);
}

/**
 * Reads the messages around the time of an unconfirmed one. If it is among them, the room puts it
 * in the place of the one that was waiting.
 */
async function hasArrived(channel: ChatPushes, room: ChatRoomModel, message: MessageRef) {
  const isWaiting = () => room.outgoingMessages.peek().has(message);
  // The site's clock may be ahead of the time that we take for its own.
  const soon = new Date(serverNow().getTime() + 60_000);
  room.addNewerMessages(await loadMessagesUntil(channel, soon), 'page');
  while (isWaiting() && room.mayBeOlderThanLoaded(message)) {
    const [oldest] = room.messages.peek();
    if (!oldest) break;
    room.addOlderMessages(await loadMessagesUntil(channel, oldest.peek().loggedOn));
    if (room.messages.peek()[0] === oldest) break;
  }
  return !isWaiting();
}

async function sendMessage(
  channel: ChatPushes,
  room: ChatRoomModel,
  message: MessageRef,
): Promise<void> {
  room.startSending(message, 'sent');
  try {
    const reply = await channel.pushAndWait('message', { content: message.peek().content });
    if (!isMap(reply.response)) throw new Error('Payload returned no response');
    room.endSending(message, false);
    room.confirmMessage(message, ChatMessageModel.register(reply.response));
    logger.fine('Successfully sent message.', { roomId: room.id });
  } catch {
    logger.warning('Message failed to send.', { roomId: room.id });
    room.endSending(message, true);
  }
}
