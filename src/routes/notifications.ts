import type { JsonMap } from '@/core/jsonTypes';
import { defineRoute } from './defineRoute';
import { pushRoute } from './pushRoute';

/** Finds out what a push message was about, and goes there. */
export const notificationLoaderRoute = defineRoute<{ payload: JsonMap }>('notification-loader', {
  transition: 'noTransition',
});
export const openNotificationLoaderPage = (payload: JsonMap) =>
  pushRoute(notificationLoaderRoute, { payload });
