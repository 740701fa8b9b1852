/*
 * Puts one user into one chat room and hands back a few controls for acting as that user and
 * looking at what they see. The services and the current user are in place before GridService
 * creates its clients, and the chat client loader is filled before that too. The returned
 * functions share no copied state: each call looks up client, channel and room again, so it works
 * on whatever the service holds at that moment and copes with none being there yet.
 */
import { registerService } from '@/core/services';
import { ModelService, User } from '@/models';
import { openRoomId } from '@/models/chat/openRoom';
import { currentUserRef } from '@/models/currentUser';
import type { GridEnvironment } from '@/realtime/grid/connection';
import { GridService, loadChatClient } from '@/realtime/grid/service';
import { AccountService } from '@/services/account/AccountService';
import { ChatClient } from '@/services/chat/ChatClient';
import { queueMessage, resendMessage } from '@/services/chat/chatSending';

/**
 * Somebody in a room, with an app of their own: whoever needs several loads this file anew for each,
 * since an app knows only one user.
 */
export function enterRoom(userId: number, roomId: number, environment: GridEnvironment) {
  registerService(new ModelService());
  registerService(new AccountService());
  currentUserRef.set(User.register({ id: userId, username: `user-${userId}` }));
  loadChatClient.fill(async () => (connection) => new ChatClient(connection));
  openRoomId.set(roomId);
  const service = new GridService(environment);
  service.createClients();

  // Client, channel and room can each still be missing, so these three pass undefined or null
  // along instead of throwing.
  const chat = () => service.chatClient.peek() as ChatClient | null;
  const channel = () => chat()?.roomChannels.peek().get(roomId);
  const room = () => channel()?.room.peek()?.peek();
  return {
    service,
    isInRoom: () => room() !== undefined,
    /** False while nothing can be sent. */
    write(content: string): boolean {
      const [to, place] = [channel(), room()];
      if (!to || !place || !chat()?.currentUser.peek()) return false;
      // Not awaited: true means only that the message was handed over for sending. What became of
      // it shows later in messageIds or failed.
      void queueMessage(to, place, content);
      return true;
    },
    retryAll() {
      const [to, place] = [channel(), room()];
      if (!to || !place) return;
      for (const message of place.outgoingMessages.peek()) void resendMessage(to, place, message);
    },
    /** Reads further up, or goes back to the newest message. */
    read(isAway: boolean) {
      const place = room();
      if (!place) return;
      if (isAway) place.isPaused = true;
      else place.resume();
    },
    messageIds: () =>
      room()
        ?.messages.peek()
        .map((message) => message.peek().id) ?? [],
    // Lists whatever is still outgoing, including messages on their way. Only isMarked tells those
    // that have been given up.
    failed: () =>
      [...(room()?.outgoingMessages.peek() ?? [])].map((message) => ({
        content: message.peek().content,
        isMarked: room()?.messageState(message).sendFailed === true,
      })),
  };
}
