import { apiPath, apiRequest } from '@/core/api';
import { isNotFound } from '@/core/failures';
import { changeOptimistically } from '@/core/optimisticChange';
import type { Ref } from '@/core/ref';
import { serverNow } from '@/core/serverTime';
import type { NotificationModel } from '@/models';

/** Shows at once. A refused request's error is thrown; the notification is unread again then. */
export async function markNotificationRead(notification: Ref<NotificationModel>): Promise<void> {
  if (notification.peek().viewedOn) return;
  const now = serverNow();
  await changeOptimistically<Date | null>(notification.peek(), 'read', {
    read: () => notification.peek().viewedOn,
    to: now,
    show: (viewedOn) =>
      notification.update((held) => {
        held.viewedOn = viewedOn;
        return held;
      }),
    send: async () => {
      const { id } = notification.peek();
      await apiRequest(apiPath`/web/dash/activity/mark-read/${id}`, { data: {} }).catch((error) => {
        // Nobody can read any more what was taken back.
        if (!isNotFound(error)) throw error;
      });
      return now;
    },
  });
}
