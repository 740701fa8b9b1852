/*
 * Both ways of sending end in one private step, which pushes an outgoing message over the channel
 * and swaps it for the one registered from the reply. When the push fails, the message stays in
 * the room marked as failed, and a resend requires that mark.
 */
import { isMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import type { Ref } from '@/core/ref';
import { type ChatPushes, currentChatHost } from './chatHost';
import { ChatMessageModel } from './chatMessage';
import type { ChatRoomModel } from './chatRoom';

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

/** Sends a message again that could not be sent. */
export async function resendMessage(
  channel: ChatPushes,
  room: ChatRoomModel,
  message: Ref<ChatMessageModel>,
): Promise<void> {
  const canResend =
    room.outgoingMessages.peek().has(message) && room.messageState(message).sendFailed;
  if (canResend) await sendMessage(channel, room, message);
}

async function sendMessage(
  channel: ChatPushes,
  room: ChatRoomModel,
  message: Ref<ChatMessageModel>,
): Promise<void> {
  // Cleared before the push is awaited, so a second resend in the meantime stops at its
  // `sendFailed` check.
  room.setSendFailed(message, false);
  try {
    const reply = await channel.pushAndWait('message', { content: message.peek().content });
    // Throwing here leads to the catch below while the outgoing message is still in the room.
    if (!isMap(reply.response)) throw new Error('Payload returned no response');
    const confirmed = ChatMessageModel.register(reply.response);
    room.removeMessage(message);
    room.addNewerMessages([confirmed]);
    logger.fine('Successfully sent message.', { roomId: room.id });
  } catch {
    logger.warning('Message failed to send.', { roomId: room.id });
    // The error goes no further: callers see a resolved promise, and only this mark tells of the
    // failure.
    room.setSendFailed(message, true);
  }
}
