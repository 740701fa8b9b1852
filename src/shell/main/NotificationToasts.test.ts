/*
 * Drives `NotificationToasts` with emitted events and fake timers, and counts what lies on its
 * stack. Without a call to `setVisible` the bar counts as visible, so the first comment shows at
 * once.
 */
import { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { EventItemModel, ModelService } from '@/models';
import { newEventItems } from '@/services/notifications/newEventItems';
import { NotificationToasts } from './NotificationToasts';

test('news from while the bar was covered shows ten at a time, and posts never show', () => {
  jest.useFakeTimers();
  registerService(new ModelService());
  const happen = (type: string, more = {}) =>
    newEventItems.emit(new Ref(EventItemModel.fromJson({ id: 1, type, ...more })));
  const toasts = new NotificationToasts();
  const end = toasts.listen();
  const shown = () => toasts.stack.toasts.peek().length;

  happen('post-add');
  happen('comment-add', { is_notification_feed_item: false });
  expect(shown()).toBe(0);
  happen('comment-add');
  expect(shown()).toBe(1);
  jest.advanceTimersByTime(1000);

  toasts.setVisible(false);
  for (let i = 0; i < 12; i++) happen('comment-add');
  // Longer than the wait of 2000, so the flush has been tried and held back.
  jest.advanceTimersByTime(2500);
  expect(shown()).toBe(0);
  toasts.setVisible(true);
  // Of the 12 that wait, 10 show.
  jest.advanceTimersByTime(2000);
  expect(shown()).toBe(10);
  jest.advanceTimersByTime(1000);
  // The other 2 were dropped and don't come up now.
  toasts.setVisible(true);
  jest.advanceTimersByTime(2000);
  expect(shown()).toBe(0);
  end();
  jest.useRealTimers();
});
