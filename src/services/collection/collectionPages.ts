import { apiRequest } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import type { PageAnswer } from '@/core/paging/pageStrategies';
import {
  checkPayloadSuccess,
  getIfType,
  getPayloadList,
  getPayloadMap,
  payloadTypes,
} from '@/core/payload';
import type { Ref } from '@/core/ref';
import { Collectible, CollectibleType } from '@/models/collectible';

/** The owner of a collection, and who looks at it. */
export interface CollectionView {
  ownerId: number;
  viewerId: number | null;
}

/** A page of every type: the site always sends them together. */
export type CollectionPages = Partial<Record<CollectibleType, PageAnswer<Ref<Collectible>>>>;

/** Loads the collectibles of each type that come after the first `loaded`. */
export async function loadCollectionPages(
  { ownerId, viewerId }: CollectionView,
  loaded: number,
): Promise<CollectionPages> {
  const query = {
    ownerUser: ownerId,
    user: viewerId,
    resourceTypes: Object.values(CollectibleType),
  };
  const payload = await apiRequest('/mobile/inventory-collection', {
    data: {
      _fields: {
        collectibles: loaded > 0 ? { ...query, pos: loaded } : query,
        collectibleCount: query,
      },
    },
  });
  checkPayloadSuccess(payload);
  return Object.fromEntries(
    Object.values(CollectibleType).map((type) => [type, readPage(payload, type, loaded)]),
  );
}

function readPage(payload: JsonMap, type: CollectibleType, loaded: number) {
  const maps = getPayloadList(getPayloadMap(payload.collectibles)[type], payloadTypes.map);
  const count = getIfType(getPayloadMap(payload.collectibleCount)[type], payloadTypes.int);
  const perPage = getIfType(payload.per_page, payloadTypes.int);
  const received = maps.length;
  const isLast =
    received === 0 ||
    (perPage !== null && received < perPage) ||
    (count !== null && loaded + received >= count);
  return { items: Collectible.registerList(maps).peek(), received, hasMore: !isLast };
}
