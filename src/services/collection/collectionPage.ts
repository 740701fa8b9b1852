import { apiRequest } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import { getIfType, getPayloadList, getPayloadMap, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { Collectible, CollectibleType } from '@/models/collectible';

/** Whose collection is looked at, and by whom. */
export interface CollectionView {
  ownerId: number;
  viewerId: number | null;
}

export interface CollectionPage {
  /** How many there are in all; null when the site didn't tell. */
  count: number | null;
  items: Ref<Collectible>[];
}

export const buildCollectiblesQuery = ({ ownerId, viewerId }: CollectionView): JsonMap => ({
  ownerUser: ownerId,
  user: viewerId,
  resourceTypes: Object.values(CollectibleType),
});

/** The next collectibles of one type, after the `loaded` ones that are there. */
export async function loadCollectionPage(
  path: string,
  type: CollectibleType,
  view: CollectionView,
  loaded: number,
): Promise<CollectionPage> {
  const query = buildCollectiblesQuery(view);
  const { collectibles, collectibleCount } = await apiRequest(path, {
    data: {
      _fields: {
        collectibles: loaded > 0 ? { ...query, pos: loaded } : query,
        collectibleCount: query,
      },
    },
  });
  return {
    count: getIfType(getPayloadMap(collectibleCount)[type], payloadTypes.int),
    items: Collectible.registerList(
      getPayloadList(getPayloadMap(collectibles)[type], payloadTypes.map),
    ).peek(),
  };
}
