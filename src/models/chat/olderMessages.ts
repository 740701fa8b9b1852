import { Ref } from '@/core/ref';
import type { ChatRoomModel } from './chatRoom';

/** Brings a room's history page by page, for as long as there is any. */
export class OlderMessages {
  readonly isLoading = new Ref(false);
  readonly hasOlder = new Ref(false);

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
