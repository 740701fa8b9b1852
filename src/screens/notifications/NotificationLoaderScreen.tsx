import { useContext, useEffect } from 'react';
import { apiPath, apiRequest } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import { NotificationModel } from '@/models';
import { openNotificationTarget } from '@/models/notification/target';
import type { AppRoute } from '@/routes/AppRoute';
import { RouteContext } from '@/routes/back';
import { closeRoute } from '@/routes/pushRoute';
import { markNotificationRead } from '@/services/notifications/markNotificationRead';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { PageFrame } from '@/ui/layout/PageFrame';
import { FirstLoad } from '@/ui/lists/PagedScrollView';

/** Finds out what a push message was about, and gives way to that. */
export function NotificationLoaderScreen({ eventItemId }: { eventItemId: number }) {
  const route = useContext(RouteContext);
  useEffect(() => {
    if (route) void goOn(eventItemId, route);
  }, [eventItemId, route]);
  return (
    <PageFrame>
      <FirstLoad />
    </PageFrame>
  );
}

async function goOn(eventItemId: number, page: AppRoute): Promise<void> {
  const notification = await fetchNotification(eventItemId).catch(() => null);
  // The user went back meanwhile, so nothing opens.
  if (!closeRoute(page)) return;
  const target = notification?.peek().target;
  if (!notification || !target) {
    showGrowlSnackbar('error', {
      message: "Couldn't load the notification. The content may have been removed.",
    });
    return;
  }
  markNotificationRead(notification).catch(() => {});
  try {
    await openNotificationTarget(target);
  } catch (error) {
    showErrorGrowl(error);
  }
}

async function fetchNotification(eventItemId: number) {
  const { notification } = await apiRequest(apiPath`/mobile/event/${eventItemId}`, {
    data: { _fields: { notification: true } },
  });
  return NotificationModel.registerNullable(notification);
}
