import { apiPath, apiRequest } from '@/core/api';
import { changeOptimistically } from '@/core/optimisticChange';
import { checkPayloadSuccess } from '@/core/payload';
import { EventEmitter } from '@/core/reactions';
import type { Ref } from '@/core/ref';
import { SteadyReads } from '@/core/steadyReads';
import type { Community } from '@/models/community';
import { findCommunity } from './communityFields';

/** The signed-in user's communities have changed; whoever lists them adds or drops this one. */
export const membershipChanges = new EventEmitter<Ref<Community>>();

/** For whoever reads the list of them: an answer from before a change doesn't undo it. */
export const membershipReads = new SteadyReads();

/** Without `leave`, members leave and others join. A refused request's error is thrown. */
export async function joinOrLeaveCommunity(
  community: Ref<Community>,
  leave = community.peek().isMember,
): Promise<void> {
  const { id, path } = community.peek();
  await changeOptimistically(community.peek(), 'membership', {
    read: () => community.peek().isMember,
    to: !leave,
    show: (joined) => showMembership(community, joined),
    send: async () => {
      const request = leave
        ? apiPath`/web/communities/leave/${path}`
        : apiPath`/web/communities/join/${path}`;
      const answer = await membershipReads.change(() => apiRequest(request, { data: {} }));
      checkPayloadSuccess(answer, {
        'limit-reached': 'You already joined too many communities!',
      });
      return !leave;
    },
    reread: async () => {
      await findCommunity({ id });
      membershipChanges.emit(community);
    },
  });
}

function showMembership(community: Ref<Community>, joined: boolean): void {
  community.update((held) => {
    held.isMember = joined;
    held.memberCount += joined ? 1 : -1;
    return held;
  });
  membershipChanges.emit(community);
}
