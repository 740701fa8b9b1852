import { apiPath, apiRequest } from '@/core/api';
import { ErrorController } from '@/core/errors';
import { AppLogger } from '@/core/logger';
import { PagedList } from '@/core/paging/PagedList';
import { positions } from '@/core/paging/pageStrategies';
import { Ref } from '@/core/ref';
import type { Collectible, User } from '@/models';
import { CollectibleType } from '@/models/collectible';
import { currentUserRef } from '@/models/currentUser';
import { type CollectionPages, loadCollectionPages } from './collectionPages';
import { SourcePacks } from './SourcePacks';

const logger = new AppLogger('VeskydexCollectionController');

export interface CollectionSection {
  type: CollectibleType;
  list: PagedList<Ref<Collectible>>;
}

/** The collectibles of one creator, type by type, as the signed-in user sees them. */
export class VeskydexCollectionController {
  readonly isLoaded = new Ref(false);
  readonly errors = new ErrorController(() => this.load());
  /** The creator sells something. */
  readonly hasShop = new Ref(false);
  /** The packs that the items come out of. */
  readonly packs = new SourcePacks();

  private readonly allSections = Object.values(CollectibleType).map((type): CollectionSection => {
    const read = positions(
      async (loaded: number | null) => {
        const pages = loaded === null ? this.start : await this.loadPages(loaded);
        const page = pages?.[type] ?? { items: [], received: 0, hasMore: false };
        void this.packs.load(page.items);
        return page;
      },
      (held) => held.length,
    );
    return { type, list: new PagedList(read, { keyOf: (item) => item.peek().textId }) };
  });
  /** The first page of every type, which come together. */
  private start: CollectionPages | null = null;

  constructor(readonly owner: Ref<User>) {}

  /** The types that there is something of; a tracked read. */
  get sections(): CollectionSection[] {
    return this.allSections.filter(({ list }) => list.items.value.length > 0);
  }

  async load(): Promise<void> {
    void this.loadHasSales();
    try {
      this.start = await this.loadPages(0);
      await Promise.all(this.allSections.map(({ list }) => list.refresh()));
      this.isLoaded.set(true);
    } catch (error) {
      this.errors.setUnlessLoaded(error, this.isLoaded.peek());
    }
  }

  private loadPages(loaded: number): Promise<CollectionPages> {
    const viewerId = currentUserRef.peek()?.peek().id ?? null;
    return loadCollectionPages({ ownerId: this.owner.peek().id, viewerId }, loaded);
  }

  private async loadHasSales(): Promise<void> {
    const { id } = this.owner.peek();
    try {
      const { hasSales } = await apiRequest(apiPath`/mobile/user/${id}`, {
        data: { _fields: { hasSales: true } },
      });
      this.hasShop.set(hasSales === true);
    } catch (error) {
      logger.severe('Failed to fetch [hasSales] for user.', error, { id });
    }
  }
}
