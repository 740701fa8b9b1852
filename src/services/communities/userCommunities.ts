import { apiPath, apiRequest } from '@/core/api';
import { checkPayloadSuccess, getPayloadList } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { Community } from '@/models/community';
import { membershipChanges } from './membership';

/** The communities that a user's profile shows. */
export async function fetchUserCommunities(username: string): Promise<Ref<Community>[]> {
  const payload = await apiRequest(apiPath`/web/profile/communities/@${username}`);
  return Community.registerList(getPayloadList(payload.communities)).value;
}

/** Removes the community from the site for good. Nobody may do anything in what is left of it. */
export async function removeCommunity(community: Ref<Community>): Promise<void> {
  const path = apiPath`/web/dash/communities/remove/${community.peek().id}`;
  checkPayloadSuccess(await apiRequest(path, { data: {} }));
  community.update((held) => {
    held.perms = [];
    held.isMember = false;
    return held;
  });
  membershipChanges.emit(community);
}
