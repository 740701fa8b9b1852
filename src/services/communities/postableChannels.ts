import { getPayloadList } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { CommunityChannel } from '@/models';
import { readCommunity } from './communityFields';

/** Those that the signed-in user may post in: no game jam, no draft, nothing that was put away. */
export const filterPostableChannels = (
  channels: readonly Ref<CommunityChannel>[],
): readonly Ref<CommunityChannel>[] =>
  channels.filter((channel) => {
    const { type, visibility, isArchived, perms } = channel.peek();
    const isOpen = type !== 'competition' && visibility !== 'draft' && !isArchived;
    return isOpen && perms.peek().allows('posting');
  });

export async function fetchPostableChannels(communityId: number) {
  const { channels } = await readCommunity(communityId, 'channels');
  return filterPostableChannels(CommunityChannel.registerList(getPayloadList(channels)).peek());
}
