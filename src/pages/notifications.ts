import { defineRoute } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';

/** Finds out what a push message was about, and goes there. */
export const notificationLoaderRoute = defineRoute<{ eventItemId: number }>('notification-loader', {
  transition: 'noTransition',
});
export const openNotificationLoaderPage = (eventItemId: number) =>
  pushRoute(notificationLoaderRoute, { eventItemId });
