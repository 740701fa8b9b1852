import type { JsonMap } from '@/core/jsonTypes';
import { defineRoute } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';

/** Finds out what a push message was about, and goes there. */
export const notificationLoaderRoute = defineRoute<{ payload: JsonMap }>('notification-loader', {
  transition: 'noTransition',
});
export const openNotificationLoaderPage = (payload: JsonMap) =>
  pushRoute(notificationLoaderRoute, { payload });
