/*
 * Turns values that were written down as plain data into what a page works with. `readBack` goes
 * by the shape of a value: primitives and null stay as they are, tagged objects become dates,
 * documents or maps, and what remains is a record, which the entry for its type in `fetches` looks
 * up. Lists and maps are read in depth, and one failure inside them fails the whole value.
 */
import { getPayloadList } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { CommunityChannel, findRef, MediaItem, type StoreModel } from '@/models';
import { fetchSingleComment } from '@/services/comments/fetchComment';
import { findCommunity } from '@/services/communities/communityFields';
import { fetchReferredData } from '@/services/content/fetchReferredData';
import { loadGameForRoute } from '@/services/games/loadGameForRoute';
import { fetchPost } from '@/services/posts/fetchPost';
import { fetchUser } from '@/services/profiles/fetchUser';
import { fetchRealmByPath } from '@/services/realms/OpenRealm';
import type { WrittenMap, WrittenRecord, WrittenValue } from '@/services/unsent/writeDown';
import { ContentDocument } from '../document/ContentDocument';

type Fetch = (record: WrittenRecord) => Promise<Ref<StoreModel> | null>;

/** How the records are read again that a page can be about. */
const fetches: Partial<Record<string, Fetch>> = {
  Comment: ({ id }) => fetchSingleComment(id),
  Community: async ({ id }) => {
    const { community, answer } = await findCommunity({ id });
    CommunityChannel.registerList(getPayloadList(answer.channels));
    return community;
  },
  // The post's community was read just before, and its channels with it.
  CommunityChannel: async ({ id }) => findRef(CommunityChannel, id),
  EmberlitPost: ({ id }) => fetchPost({ postId: id }),
  Game: ({ id }) => loadGameForRoute(id),
  MediaItem: async ({ id }) =>
    MediaItem.registerNullable(await fetchReferredData('media-item-id', String(id))),
  Realm: async ({ path }) => (await fetchRealmByPath(path)).realm,
  User: ({ id }) => fetchUser({ id }),
};

/** The value that was written down. Fails where a record can't be read any more. */
export async function readBack(written: WrittenValue): Promise<unknown> {
  if (typeof written !== 'object' || written === null) return written;
  if (isList(written)) {
    const items: unknown[] = [];
    for (const item of written) items.push(await readBack(item));
    return items;
  }
  if ('date' in written) return new Date(written.date);
  if ('document' in written) return ContentDocument.fromJson(written.document);
  if ('map' in written) return readBackAll(written.map);
  // Two cases end in the error below: a type that has no entry in `fetches`, and a lookup that
  // finds nothing.
  const found = await fetches[written.record]?.(written);
  if (!found) throw new Error(`No ${written.record} can be read again.`);
  return found;
}

const isList = (written: object): written is readonly WrittenValue[] => Array.isArray(written);

/**
 * Waits for each entry before the next, in the order in which they were written. With a community
 * followed by its channel, the first registers the channels among which the second is then found;
 * read side by side, the channel could be looked up too early.
 */
export async function readBackAll(written: WrittenMap): Promise<Record<string, unknown>> {
  const values: Record<string, unknown> = {};
  for (const [name, value] of Object.entries(written)) values[name] = await readBack(value);
  return values;
}
