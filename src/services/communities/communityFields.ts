import { apiPath, apiRequest } from '@/core/api';
import { ErrorControllerIssue } from '@/core/errors';
import type { JsonMap } from '@/core/jsonTypes';
import { checkPayloadSuccess, getPayloadList, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { Community } from '@/models';

/** Reads the parts of a community that are named. */
export const readCommunity = (id: number, ...parts: string[]): Promise<JsonMap> =>
  apiRequest(apiPath`/mobile/community/${id}`, { data: askFor(parts) });

/** The channels of a community, as the site has them, with those that were put away. */
export async function readChannels(id: number): Promise<JsonMap[]> {
  const answer = await readCommunity(id, 'channels', 'archivedChannels');
  checkPayloadSuccess(answer);
  return [answer.channels, answer.archivedChannels].flatMap((list) =>
    getPayloadList(list, payloadTypes.map),
  );
}

const askFor = (parts: readonly string[]) => ({
  _fields: Object.fromEntries(parts.map((part) => [part, true])),
});

interface CommunityName {
  id?: number;
  path?: string;
}

/** The parts of a community that its page needs to open. */
export const openingParts = [
  'community',
  'channels',
  'knownMembers',
  'knownMemberCount',
  'hasArchivedChannels',
];

/** A community that is known by name only, with all that its page begins with. */
export async function findCommunity({
  id,
  path,
}: CommunityName): Promise<{ community: Ref<Community>; answer: JsonMap }> {
  if (!id && !path) throw ErrorControllerIssue.notFound;
  const place = id ? apiPath`/mobile/community/${id}` : apiPath`/mobile/community/@${path ?? ''}`;
  const answer = await apiRequest(place, { data: askFor(openingParts) });
  const community = Community.registerNullable(answer.community);
  if (!community) throw ErrorControllerIssue.notFound;
  return { community, answer };
}
