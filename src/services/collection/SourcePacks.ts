import { apiRequest } from '@/core/api';
import { AppLogger } from '@/core/logger';
import { getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { type Collectible, StickerPackModel } from '@/models';
import { type PackSlot, packOpenSources } from '@/models/collectible';

const logger = new AppLogger('VeskydexCollectionController');

/** The packs that collectibles come out of, by their ids. Each is asked for once. */
export class SourcePacks {
  readonly entries = new Ref<ReadonlyMap<number, Ref<PackSlot>>>(new Map());

  async load(collectibles: readonly Ref<Collectible>[]): Promise<void> {
    const wanted = new Set(
      collectibles.flatMap((item) =>
        packOpenSources(item.peek().acquisitions.peek()).map(({ packId }) => packId),
      ),
    );
    const ids = [...wanted].filter((id) => !this.entries.peek().has(id));
    if (ids.length === 0) return;
    this.put(ids, () => ({ isLoading: true, pack: null }));
    try {
      const { packs } = await apiRequest('/mobile/sticker', {
        data: { _fields: { packs: { id: ids } } },
      });
      const found = StickerPackModel.registerList(getPayloadList(packs, payloadTypes.map)).peek();
      this.put(ids, (id) => ({
        isLoading: false,
        pack: found.find((pack) => pack.peek().id === id) ?? null,
      }));
    } catch (error) {
      logger.severe('Failed to load packs for pack IDs', error, { packIds: ids });
      // Without an entry they are asked for again.
      this.entries.set(new Map([...this.entries.peek()].filter(([id]) => !ids.includes(id))));
    }
  }

  private put(ids: readonly number[], entryOf: (id: number) => PackSlot): void {
    const entries = new Map(this.entries.peek());
    for (const id of ids) entries.set(id, new Ref(entryOf(id)));
    this.entries.set(entries);
  }
}
