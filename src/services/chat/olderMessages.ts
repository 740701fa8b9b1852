import { getPayloadMap } from '@/core/payload';
import { Ref } from '@/core/ref';
import type { ChatPushes } from '@/models/chat/chatHost';
import { ChatMessageModel } from '@/models/chat/chatMessage';
import type { ChatRoomModel } from '@/models/chat/chatRoom';
import type { MessageRef } from '@/models/chat/messageOrder';

/** A page of messages, oldest first, up to that moment. */
export async function loadMessagesUntil(channel: ChatPushes, time: Date): Promise<MessageRef[]> {
  // The site's clock is finer than ours: of the same moment there may be more messages.
  const before_date = new Date(time.getTime() + 1).toISOString();
  const { response } = await channel.pushAndWait('load_messages', { before_date });
  return ChatMessageModel.registerList(getPayloadMap(response).messages).peek();
}

/** Brings a room's history page by page, for as long as there is any. */
export class OlderMessages {
  readonly isLoading = new Ref(false);
  /** There may be some until an answer brings none. */
  readonly hasOlder = new Ref(true);

  constructor(
    private readonly room: Ref<ChatRoomModel>,
    /** Puts the page before the oldest message into the room; fails when nobody answers. */
    private readonly loadPage: () => Promise<void>,
  ) {}

  async load(): Promise<void> {
    if (this.isLoading.peek() || !this.hasOlder.peek()) return;
    const oldest = this.oldest;
    this.isLoading.set(true);
    try {
      await this.loadPage();
      this.hasOlder.set(this.oldest !== oldest);
    } finally {
      this.isLoading.set(false);
    }
  }

  private get oldest() {
    return this.room.peek().messages.peek()[0];
  }
}
