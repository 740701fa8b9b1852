import type { JsonMap } from '@/core/jsonTypes';
import { Ref } from '@/core/ref';
import type { ChatRoomModel } from './chatRoom';
import type { ChatUserModel } from './chatUser';
import type { ChatUserCollection } from './chatUserCollection';

/** A channel of the socket. A push fails when it is refused, and when no answer comes in time. */
export interface ChatPushes {
  pushAndWait(event: string, payload?: JsonMap): Promise<{ readonly response?: unknown }>;
}

/** The parts of the chat client that the records of chat use. */
export interface ChatHost {
  readonly currentUser: Ref<Ref<ChatUserModel> | null>;
  readonly friends: ChatUserCollection;
  readonly groups: Ref<Ref<ChatRoomModel>[]>;
  /** Null until it is joined. */
  readonly userChannel: ChatPushes | null;
  updateLastMessageOn(roomId: number, time: Date): void;
}

/** The chat client puts itself here for as long as it lives. */
export const currentChatHost = new Ref<ChatHost | null>(null);
