/*
 * Shows people their notifications and open invitations to collaborate, and marks them as read.
 * Rows are picked by the user_id of the caller, so an id that belongs to somebody else ends in a
 * 404 like an unknown one. Read marks live on the notifications, while the unread number and the
 * flag for new invitations are kept apart in the user's standing and have to be reset there.
 */
import type { ApiCall } from '../site/call.ts';
import { SiteError } from '../site/call.ts';
import { askedFields } from '../site/fields.ts';
import { pageBefore } from '../site/paging.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { isListed, type Notification, notificationJson } from '../world/notifications.ts';
import { collaboratorJson } from '../world/relations.ts';
import { standingOf } from '../world/standings.ts';

const PER_PAGE = 24;

function list(call: ApiCall): JsonMap {
  const { world, me, body } = call;
  // Null means no filter, whereas an empty list of types lets nothing through.
  const kinds = Array.isArray(body.notificationTypes) ? body.notificationTypes : null;
  const rows = [...world.notifications.values()]
    .filter((row) => row.user_id === me.id && isListed(row))
    .filter(({ type }) => kinds === null || kinds.includes(type))
    .sort((a, b) => b.added_on - a.added_on || b.id - a.id);
  // The scrollId is the id of the last row already shown. If it is missing or not in the list,
  // findIndex gives -1 and the page starts at the top; if it is at index 23, a page of 24 covers
  // rows 24 to 47.
  const last = rows.findIndex(({ id }) => String(id) === String(body.scrollId));
  const perPage = Math.min(60, Number(body.perPage) || PER_PAGE);
  const page = rows.slice(last + 1, last + 1 + perPage);
  return { items: page.map((row) => notificationJson(world, row, me)), perPage };
}

const own = (call: ApiCall): Notification[] =>
  [...call.world.notifications.values()].filter(({ user_id }) => user_id === call.me.id);

export const notificationRoutes: Routes = {
  '/web/dash/activity/notifications': list,
  '/web/dash/activity/more/notifications': list,
  'POST /web/dash/activity/mark-all-read': (call) => {
    // Keeps the time of the first reading. Rows that the list leaves out are marked as well, since
    // own does not filter them.
    for (const row of own(call)) row.viewed_on ??= call.now;
    standingOf(call.world, call.me.id).notificationUnreadCount = 0;
    return { success: true };
  },
  'POST /web/dash/activity/mark-read/:id': (call) => {
    const row = own(call).find(({ id }) => id === call.id());
    if (!row) throw new SiteError(404);
    row.viewed_on ??= call.now;
    return { success: true };
  },
  '/mobile/event/:id': (call) => {
    const row = own(call).find(({ id }) => id === call.id());
    if (!row) throw new SiteError(404);
    return askedFields(call, { notification: () => notificationJson(call.world, row, call.me) });
  },
  '/mobile/collaborator': (call) => {
    // An invitation is open as long as accepted_on is null.
    const invites = [...call.world.collaborators.values()]
      .filter(({ user_id, accepted_on }) => user_id === call.me.id && accepted_on === null)
      .sort((a, b) => b.added_on - a.added_on);
    return askedFields(call, {
      inviteCount: () => invites.length,
      invites: (wanted) =>
        pageBefore(invites, ({ added_on }) => added_on, wanted).map((row) =>
          collaboratorJson(call.world, row, call.me),
        ),
    });
  },
  'POST /mobile/collaborator/mark-invites-read': (call) => {
    // Clears only the flag; the invitations stay open and inviteCount does not change.
    standingOf(call.world, call.me.id).hasNewCollaborationRequests = false;
    return { success: true };
  },
};
