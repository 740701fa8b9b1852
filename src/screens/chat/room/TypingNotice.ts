import type { ChatRoomChannel } from '@/services/chat/ChatRoomChannel';

const PAUSE_MS = 3000;

/** Tells the others in a room when the user begins to type, and when they have paused. */
export class TypingNotice {
  private timer: ReturnType<typeof setTimeout> | null = null;

  constructor(
    private readonly channel: () => Pick<ChatRoomChannel, 'startTyping' | 'stopTyping'> | null,
  ) {}

  typed(): void {
    if (this.timer === null) this.channel()?.startTyping();
    else clearTimeout(this.timer);
    this.timer = setTimeout(() => this.stop(), PAUSE_MS);
  }

  stop(): void {
    if (this.timer === null) return;
    clearTimeout(this.timer);
    this.timer = null;
    this.channel()?.stopTyping();
  }
}
