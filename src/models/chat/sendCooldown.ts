import { Ref } from '@/core/ref';
import type { ChatRoomModel } from './chatRoom';
import { ChatRoleType, type ChatUserModel } from './chatUser';

type Timer = ReturnType<typeof setTimeout>;

/** In a slowed room members wait between two messages; those who run the room don't. */
export class SendCooldown {
  private readonly timer = new Ref<Timer | null>(null);
  private lastSentAt: number | null = null;

  get isRunning(): boolean {
    return this.timer.value !== null;
  }

  /** After the user sent something. */
  start(duration: number, room: ChatRoomModel | null, user: ChatUserModel | null): void {
    this.lastSentAt = Date.now();
    this.update(duration, room, user);
  }

  /** After the room's pause, `duration` in milliseconds, has changed. */
  update(duration: number, room: ChatRoomModel | null, user: ChatUserModel | null): void {
    if (duration >= 1 && (!user || room?.roleOf(user) !== ChatRoleType.user)) return;
    const elapsed = this.lastSentAt === null ? 0 : Date.now() - this.lastSentAt;
    this.stop();
    if (duration - elapsed < 1) return;
    this.timer.set(setTimeout(() => this.timer.set(null), duration - elapsed));
  }

  stop(): void {
    const timer = this.timer.peek();
    if (timer !== null) clearTimeout(timer);
    this.timer.set(null);
  }
}
