import { apiPath, apiRequest } from '@/core/api';
import { mayHaveWorked } from '@/core/failures';
import { AppLogger } from '@/core/logger';
import { checkPayloadSuccess, getPayloadList, PayloadError, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { unlessDone } from '@/core/untilAnswered';
import { Collaborator } from '@/models/collaborator';
import type { Community } from '@/models/community';
import { currentUserRef } from '@/models/currentUser';
import { hasPermissions } from '@/models/permissions';
import { findCommunity } from '@/services/communities/communityFields';
import { joinOrLeaveCommunity } from '@/services/communities/membership';
import { findOpenCommunity } from '@/services/communities/shownCommunity';

const logger = new AppLogger('Collaborator');

/** Where the requests about the collaborators of a resource go. */
function getRequestBase(resource: string): string | null {
  if (resource === 'Game') return '/web/dash/developer/games/collaborators';
  if (resource === 'Community') return '/web/dash/communities/collaborators';
  logger.warning("getRequestBase was given a resource type other than resourceGame or 'Comment'.");
  return null;
}

/**
 * Accepts an invitation. `onSettled` hears that it is no question any more, also where its owner has
 * taken it back. Who helps to run a community is also a member of it: joining comes afterwards, and
 * may fail by itself.
 */
export async function acceptCollaboration(
  collaborator: Collaborator,
  onSettled?: () => void,
): Promise<void> {
  const { resource, resourceId, userId, role } = collaborator;
  const base = getRequestBase(resource);
  if (!base) throw new Error('Nobody can collaborate on this.');
  try {
    const payload = await apiRequest(base + apiPath`/accept/${resourceId}`, {
      data: { user_id: userId, role },
    });
    if (!payload.collaborator) throw new Error("Payload didn't have collaborator.");
    Collaborator.registerNullableForResource(payload.collaborator);
  } catch (error) {
    if (!mayHaveWorked(error) && !(await isInvited(collaborator).catch(() => true))) onSettled?.();
    throw error;
  }
  onSettled?.();
  readStaffAgain(collaborator);

  const community = collaborator.communityRef;
  if (!community || community.peek().isMember) return;
  try {
    await joinOrLeaveCommunity(community, false);
  } catch (error) {
    logger.severe('Failed to join the community of an accepted invitation.', error);
    throw new PayloadError(
      "You're a collaborator now, but we couldn't add you to the community. Try joining it yourself.",
    );
  }
}

/** Somebody helps no longer, or never began: removed, declined, left. */
export async function endCollaboration(collaborator: Collaborator): Promise<void> {
  const { resource, resourceId, userId, role } = collaborator;
  const base = getRequestBase(resource);
  if (!base) throw new Error('Nobody can collaborate on this.');
  const data = { user_id: userId, role };
  await unlessDone(
    async () =>
      checkPayloadSuccess(await apiRequest(base + apiPath`/remove/${resourceId}`, { data })),
    () => hasEnded(collaborator),
  );
  readStaffAgain(collaborator);
}

/** Whether the signed-in user can still answer the invitation. */
async function isInvited({ id, addedOn }: Collaborator): Promise<boolean> {
  const invites = { perPage: 24, pos: String(addedOn.getTime() + 1) };
  const answer = await apiRequest('/mobile/collaborator', { data: { _fields: { invites } } });
  return getPayloadList(answer.invites, payloadTypes.map).some((invite) => invite.id === id);
}

async function hasEnded(collaborator: Collaborator): Promise<boolean> {
  const { resource, resourceId, userId, acceptedOn } = collaborator;
  const isOwn = userId === currentUserRef.peek()?.peek().id;
  if (isOwn && !acceptedOn) return !(await isInvited(collaborator));
  if (resource !== 'Community') return false;
  if (isOwn) {
    const { community } = await findCommunity({ id: resourceId });
    return !hasPermissions(community.peek());
  }
  const answer = await apiRequest(apiPath`/web/dash/communities/collaborators/${resourceId}`);
  checkPayloadSuccess(answer);
  const staff = getPayloadList(answer.collaborators, payloadTypes.map);
  return !staff.some(({ user_id }) => user_id === userId);
}

/** The open page of a community says who looks after it. */
function readStaffAgain({ resource, resourceId }: Collaborator): void {
  if (resource === 'Community') void findOpenCommunity(resourceId)?.loadStaff();
}

/** The signed-in user stops helping, and leaves the community with that. */
export async function leaveCollaboration(
  collaborator: Collaborator,
  community: Ref<Community>,
): Promise<void> {
  await endCollaboration(collaborator);
  community.update((held) => {
    held.perms = [];
    return held;
  });
  if (community.peek().isMember) await joinOrLeaveCommunity(community, true);
}
