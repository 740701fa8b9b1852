import { useEffect, useState } from 'react';
import { watchRef } from '@/core/reactions';
import { getService } from '@/core/services';
import { currentUserRef } from '@/models/currentUser';
import { GridService } from '@/realtime/grid/service';
import { AccountService } from '@/services/account/AccountService';
import { markFriendRequestsRead } from '@/services/account/unreadCounts';
import {
  type FriendRequestKind,
  NotificationStore,
} from '@/services/notifications/NotificationStore';
import { newEventItems } from '@/services/notifications/newEventItems';
import { PageFrame } from '@/ui/layout/PageFrame';
import { PagedListView } from '@/ui/lists/PagedListView';
import { type TabPage, TabPages } from '@/ui/pager/TabPages';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { useIsInFront } from '@/ui/visibility/useIsInFront';
import { useOnReturn } from '@/ui/visibility/useOnReturn';
import { FriendRequestRow } from './FriendRequestRow';

/** The requests for friendship that wait for an answer, on either side. */
export function FriendRequestsScreen({ tab }: { tab?: FriendRequestKind }) {
  const self = useRefValue(currentUserRef);
  return (
    <PageFrame title="Friend Requests">
      {self ? (
        <Requests tab={tab} />
      ) : (
        <NoCommentsEmptyState message="You must be logged in to view friend requests." />
      )}
    </PageFrame>
  );
}

function Requests({ tab }: { tab?: FriendRequestKind }) {
  const [store] = useState(() => NotificationStore.current);
  const tabs: TabPage[] = [
    {
      key: 'requests',
      label: 'Received Requests',
      page: <RequestList store={store} kind="requests" />,
    },
    {
      key: 'pendings',
      label: 'Sent Requests',
      page: <RequestList store={store} kind="pendings" />,
    },
  ];
  return (
    <>
      <TabPages name="Friend Requests" tabs={tabs} initial={tab} />
      <LatestRequests store={store} />
    </>
  );
}

/**
 * Reads the requests again when others may have changed them. A view of its own, or the lists would
 * be drawn again whenever the page is covered.
 */
function LatestRequests({ store }: { store: NotificationStore }) {
  const isInFront = useIsInFront();
  useEffect(() => {
    void store.requests.refresh();
    void store.pendings.refresh();
    const news = newEventItems.subscribe((item) => {
      if (item.peek().type.startsWith('friendship')) store.catchUpRequests();
    });
    const stopListening = getService(GridService).onReconnected(() => store.catchUpRequests());
    return () => {
      news.cancel();
      stopListening();
    };
  }, [store]);
  // Blocking somebody on their profile ends their request.
  useOnReturn(() => store.catchUpRequests());
  useEffect(() => {
    // This takes the mark from all devices, so it waits until the requests can be seen.
    if (!isInFront) return;
    if (AccountService.instance.hasFriendRequests.peek()) markSeen(store.requests);
    const reads = watchRef(store.requests.isRefreshing, () => markSeen(store.requests));
    return () => reads.dispose();
  }, [store, isInFront]);
  return null;
}

/** Those that the user has seen here are no news any more. */
function markSeen({ isRefreshing, isLoaded, hasFailedRefresh }: NotificationStore['requests']) {
  const isNew = !isRefreshing.peek() && isLoaded.peek() && !hasFailedRefresh.peek();
  if (isNew) void markFriendRequestsRead();
}

const RequestList = ({ store, kind }: { store: NotificationStore; kind: FriendRequestKind }) => (
  <PagedListView
    list={store[kind]}
    keyOf={(friendship) => friendship.peek().id}
    renderRow={(friendship) => <FriendRequestRow friendship={friendship} />}
    empty={
      <NoCommentsEmptyState
        message={`You have no ${kind === 'requests' ? 'incoming' : 'outgoing'} friend requests.`}
      />
    }
  />
);
