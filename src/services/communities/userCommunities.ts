import { apiPath, apiRequest } from '@/core/api';
import { checkPayloadSuccess, getPayloadList } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { isGone, unlessDone } from '@/core/untilAnswered';
import { Community } from '@/models/community';
import { readCommunity } from './communityFields';
import { membershipChanges } from './membership';

/** The communities that a user's profile shows. */
export async function fetchUserCommunities(username: string): Promise<Ref<Community>[]> {
  const payload = await apiRequest(apiPath`/web/profile/communities/@${username}`);
  return Community.registerList(getPayloadList(payload.communities)).value;
}

/** Removes the community from the site for good. Nobody may do anything in what is left of it. */
export async function removeCommunity(community: Ref<Community>): Promise<void> {
  const { id } = community.peek();
  const path = apiPath`/web/dash/communities/remove/${id}`;
  const read = async () => {
    const answer = await readCommunity(id, 'community');
    checkPayloadSuccess(answer);
    return answer.community ?? null;
  };
  await unlessDone(
    async () => checkPayloadSuccess(await apiRequest(path, { data: {} })),
    () => isGone(read()),
  );
  community.update((held) => {
    held.perms = [];
    held.isMember = false;
    return held;
  });
  membershipChanges.emit(community);
}
