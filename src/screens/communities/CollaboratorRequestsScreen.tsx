/*
 * Lists the collaboration invites the user has received and lets each be accepted or declined.
 * Opening the page marks the invites as read. Both answers ask for confirmation first and end in
 * `settle`, which takes the invite off the list, updates the count in NotificationStore and
 * fetches more when the list gets short.
 */
import { useEffect, useState } from 'react';
import { type CollaborationSubject, CollaboratorCard } from '@/content/community/CollaboratorCard';
import { apiRequest } from '@/core/api';
import { PagedList } from '@/core/paging/PagedList';
import { positions } from '@/core/paging/pageStrategies';
import { getPayloadList } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { Collaborator } from '@/models';
import { markCollaborationInvitesRead } from '@/services/account/unreadCounts';
import { acceptCollaboration, endCollaboration } from '@/services/collaborators/collaboration';
import { NotificationStore } from '@/services/notifications/NotificationStore';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { PageFrame } from '@/ui/layout/PageFrame';
import { PagedListView } from '@/ui/lists/PagedListView';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';

type Invite = Ref<Collaborator>;

/**
 * Used for the request, for the paging strategy and as the mark below which `settle` loads more.
 */
const PER_PAGE = 24;

/**
 * Pages follow each other by time: the position of the next one is the `addedOn` of the last held
 * invite, in milliseconds as text. The first request has no position.
 */
const ownInvites = () =>
  new PagedList<Invite>(
    positions(
      async (pos: string | null) => {
        // Spreading `false` adds nothing, so `pos` is missing from the first request instead of
        // being sent as null.
        const invites = { perPage: PER_PAGE, ...(pos !== null && { pos }) };
        const answer = await apiRequest('/mobile/collaborator', { data: { _fields: { invites } } });
        const received = getPayloadList(answer.invites);
        const items = Collaborator.registerListForResources(received).peek();
        // Counts what the site sent and not the items made from it, so paging doesn't depend on
        // how many could be registered.
        return { items, received: received.length };
      },
      (held) => String(held.at(-1)?.peek().addedOn.getTime()),
      { pageSize: PER_PAGE },
    ),
    { keyOf: (invite) => invite.peek().id },
  );

/** The invitations to help run a community or a game. */
export function CollaboratorRequestsScreen() {
  const [invites] = useState(ownInvites);
  // `void` keeps the promise from being returned, since React takes the result of an effect for
  // its cleanup function.
  useEffect(() => void markCollaborationInvitesRead(), []);
  // The invite goes first, so the length below counts what is left: of 24 held, one answer leaves
  // 23, and more are loaded without any scrolling.
  const settle = (invite: Invite) => {
    invites.removeWhere((held) => held.peek().id === invite.peek().id);
    NotificationStore.current.countAnsweredInvite();
    if (invites.items.peek().length < PER_PAGE) void invites.loadMore();
  };
  const accept = async (invite: Invite, { kind, title, open }: CollaborationSubject) => {
    const message = `Are you sure you want to be a collaborator for the ${kind} ${title}?`;
    if (!(await showConfirmDialog({ message }))) return;
    // `settle` is handed over here, so acceptCollaboration decides when the invite leaves the
    // list. If it rejects, the success message below is skipped.
    await acceptCollaboration(invite.peek(), () => settle(invite));
    showGrowlSnackbar('success', {
      message: `You are now a collaborator of the ${kind} ${title}.`,
      onTap: () => void open(),
    });
  };
  const decline = async (invite: Invite) => {
    const message = 'Are you sure you want to reject this collaborator request?';
    if (!(await showConfirmDialog({ message }))) return;
    // Awaited before settling: if it rejects, the invite stays in the list and can be answered
    // again.
    await endCollaboration(invite.peek());
    settle(invite);
  };
  return (
    <PageFrame title="Collaboration Requests">
      <PagedListView
        list={invites}
        keyOf={(invite) => invite.peek().id}
        renderRow={(invite) => (
          <CollaboratorCard
            invite={invite}
            accept={(subject) => accept(invite, subject)}
            decline={() => decline(invite)}
          />
        )}
        empty={<NoCommentsEmptyState message="No one has asked you to collaborate..." />}
      />
    </PageFrame>
  );
}
