/*
 * Saves the order of a community's channels and removes a channel, each through `unlessDone` with
 * a check against the channels that the site then lists.
 */
import { apiPath, apiRequest } from '@/core/api';
import { checkPayloadSuccess } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { unlessDone } from '@/core/untilAnswered';
import type { CommunityChannel } from '@/models';
import { readChannels } from './communityFields';

export async function saveChannelOrder(
  communityId: number,
  channels: readonly Ref<CommunityChannel>[],
): Promise<void> {
  // Keys are places and values are ids: channels 9 and 4 in this order become `{ 0: 9, 1: 4 }`.
  const places = Object.fromEntries(channels.map((channel, place) => [place, channel.peek().id]));
  const path = apiPath`/web/dash/communities/channels/save-sort/${communityId}`;
  await unlessDone(
    async () => checkPayloadSuccess(await apiRequest(path, { data: places })),
    async () => {
      const kept = (await readChannels(communityId)).map(({ id }) => id);
      // Compares place by place, and only as far as the given list goes; further channels at the
      // end don't count against it.
      return channels.every((channel, place) => kept[place] === channel.peek().id);
    },
  );
}

/** For good. Its posts go to another channel, or else leave the community with it. */
export async function removeChannel(
  { communityId, id }: CommunityChannel,
  moveTo?: CommunityChannel,
): Promise<void> {
  const path = apiPath`/web/dash/communities/channels/remove/${communityId}/${id}`;
  const data = moveTo ? { move_to_channel: moveTo.id } : {};
  await unlessDone(
    async () => checkPayloadSuccess(await apiRequest(path, { data })),
    async () => !(await readChannels(communityId)).some((channel) => channel.id === id),
  );
}
