/*
 * Counts the event items that deserve a toast and puts that many on a stack, which the bar draws.
 * Each one tries to flush at once; while the bar is covered the count just grows, until
 * `setVisible` brings a later flush.
 */
import { createElement } from 'react';
import { NotificationModelType } from '@/models/notification/notificationType';
import { newEventItems } from '@/services/notifications/newEventItems';
import { Exclamation } from '@/ui/sprite/Exclamation';
import { ToastStack } from '@/ui/toast/ToastStack';

const SILENT: readonly NotificationModelType[] = [
  NotificationModelType.postAdd,
  NotificationModelType.questNotification,
];
const MOST_AT_ONCE = 10;
const SETTLE_MS = 2000;

/** Lets the bell speak up for what has happened. What came while the bar was covered waits for it. */
export class NotificationToasts {
  readonly stack = new ToastStack();
  private waiting = 0;
  private visible = true;
  private timer: ReturnType<typeof setTimeout> | undefined;

  /** Returns what ends it. */
  listen(): () => void {
    const subscription = newEventItems.subscribe((item) => {
      const { type, isNotificationFeedItem } = item.peek();
      if (!isNotificationFeedItem || SILENT.includes(type)) return;
      this.waiting++;
      this.flush();
    });
    return () => {
      subscription.cancel();
      clearTimeout(this.timer);
    };
  }

  setVisible(visible: boolean): void {
    this.visible = visible;
    // Each change starts the wait anew, so quick moves between pages end in a single flush, which
    // checks `visible` again.
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.flush(), SETTLE_MS);
  }

  private flush(): void {
    if (!this.visible) return;
    const shown = Math.min(this.waiting, MOST_AT_ONCE);
    // Emptied whole, not lowered by what is shown: of 12 waiting, 10 appear and 2 are dropped.
    this.waiting = 0;
    for (let i = 0; i < shown; i++) {
      this.stack.show(createElement(Exclamation), { staysUpright: true });
    }
  }
}
