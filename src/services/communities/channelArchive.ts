/*
 * Archives or restores a channel and registers the one in the answer, which brings the held model
 * up to date.
 */
import { apiPath, apiRequest } from '@/core/api';
import {
  checkPayloadSuccess,
  getIfType,
  getPayloadMap,
  PayloadError,
  payloadTypes,
} from '@/core/payload';
import { CommunityChannel } from '@/models/communityChannel';

/** Hides the channel from its community and closes it for new posts. */
export async function archiveChannel({ communityId, id }: CommunityChannel): Promise<void> {
  const payload = await apiRequest(
    apiPath`/web/dash/communities/channels/archive/${communityId}/${id}`,
    { data: {} },
  );
  // Either sign is a refusal: `success: false`, or at least one entry in `errors`. The throw comes
  // before registering, so the model isn't changed.
  if (payload.success === false || Object.keys(getPayloadMap(payload.errors)).length > 0) {
    throw new Error('Unexpected error when archiving Community channel');
  }
  CommunityChannel.registerNullable(payload.channel);
}

export async function restoreChannel({ communityId, id }: CommunityChannel): Promise<void> {
  const payload = await apiRequest(
    apiPath`/web/dash/communities/channels/unarchive/${communityId}/${id}`,
    { data: {} },
  );
  // Must come before `checkPayloadSuccess`, whose general error would otherwise hide the reason
  // that the user can act on.
  if (getIfType(payload.errors, payloadTypes.map)?.too_many_channels === true) {
    throw new PayloadError(
      'There are too many public channels in this community. Remove or archive another channel before restoring this one.',
    );
  }
  checkPayloadSuccess(payload);
  CommunityChannel.registerNullable(payload.channel);
}
