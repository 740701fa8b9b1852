import { useEffect, useState } from 'react';
import { watchRef } from '@/core/reactions';
import { currentUserRef } from '@/models/currentUser';
import { markFriendRequestsRead } from '@/services/account/unreadCounts';
import {
  type FriendRequestKind,
  NotificationStore,
} from '@/services/notifications/NotificationStore';
import { PageFrame } from '@/ui/layout/PageFrame';
import { PagedListView } from '@/ui/lists/PagedListView';
import { type TabPage, TabPages } from '@/ui/pager/TabPages';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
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
  useEffect(() => {
    const { requests, pendings } = store;
    const reads = watchRef(requests.isRefreshing, () => markSeen(requests));
    void requests.refresh();
    void pendings.refresh();
    return () => reads.dispose();
  }, [store]);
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
  return <TabPages name="Friend Requests" tabs={tabs} initial={tab} />;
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
