import { apiPath, apiRequest } from '@/core/api';
import { ErrorController, showErrorGrowl } from '@/core/errors';
import { changeOptimistically } from '@/core/optimisticChange';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { checkPayloadSuccess, getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { rememberForUser } from '@/services/account/rememberForUser';
import { TenorGif } from './TenorGif';

export interface TenorCategory {
  readonly searchterm: string;
  /** The address of a GIF. */
  readonly preview: Ref<string | null>;
}

const LAST_PAGE = 3;

/** The categories and pictures loaded so far, for the next time that the search opens. */
const remembered = rememberForUser(() => ({
  categories: [] as readonly TenorCategory[],
  /** GIFs that may stand for the favorites. */
  favoritePreviews: new Set<string>(),
}));

const isFavorites = (text: string) => text.trim().toLowerCase() === 'favorites';

/** The site's search for GIFs, with its categories while nothing is searched for. */
export class GifSearch {
  /** Null until they have come. */
  readonly categories = new Ref<readonly TenorCategory[] | null>(null);
  readonly errors = new ErrorController(() => {
    this.categories.set(null);
    return this.start();
  });
  readonly query = new Ref('');
  readonly results = new PagedList<TenorGif>(() => async () => ({ items: [], hasMore: false }), {
    keyOf: ({ id }) => id,
  });

  /** Never fails: what goes wrong stands in `errors`. */
  async start(): Promise<void> {
    try {
      const memory = remembered();
      if (memory.categories.length === 0) {
        const payload = await apiRequest('/web/content/tenor/categories');
        memory.categories = getPayloadList(payload.categories, payloadTypes.map).map(
          ({ searchterm, previewGif }) => ({
            searchterm: String(searchterm ?? ''),
            preview: new Ref(typeof previewGif === 'string' ? previewGif : null),
          }),
        );
        const preview = findFavorites()?.preview.peek();
        if (preview) memory.favoritePreviews.add(preview);
      }
      this.categories.set(memory.categories);
    } catch (error) {
      this.errors.setFromError(error);
    }
  }

  /** An empty text shows the categories again, and so does a search that fails. */
  async search(text: string): Promise<void> {
    const query = text.trim();
    if (query === this.query.peek()) return;
    this.query.set(query);
    this.results.errors.issue.set(null);
    if (query === '') return;
    await this.results.readFrom(
      pageNumbers((page) => this.fetchPage(query, page), { first: 0, last: LAST_PAGE }),
    );
  }

  private async fetchPage(query: string, page: number) {
    try {
      const payload = await apiRequest(apiPath`/web/content/tenor/search?q=${query}&page=${page}`);
      const items = getPayloadList(payload.results, payloadTypes.map).map(
        (json, index) => new TenorGif(json, index),
      );
      if (isFavorites(query)) {
        const { favoritePreviews } = remembered();
        for (const { previewGif } of items) if (previewGif) favoritePreviews.add(previewGif);
      }
      return { items };
    } catch (error) {
      if (page === 0 && query === this.query.peek()) {
        this.query.set('');
        showErrorGrowl(error);
      }
      throw error;
    }
  }
}

const findFavorites = () =>
  remembered().categories.find(({ searchterm }) => isFavorites(searchterm));

/** Shows the change at once, and takes it back when the site refuses it. */
export async function toggleFavoriteGif(gif: TenorGif): Promise<void> {
  const to = !gif.favorite.peek();
  await changeOptimistically(gif, 'favorite', {
    read: () => gif.favorite.peek(),
    to,
    show: (isFavorite) => gif.favorite.set(isFavorite),
    send: async () => {
      const action = to ? 'add-favorite' : 'remove-favorite';
      const path = apiPath`/web/content/tenor/${action}/${gif.id}`;
      checkPayloadSuccess(await apiRequest(path, { data: {} }));
      return to;
    },
  });
  followFavorites(gif, to);
}

/** The category of the favorites shows one of them. */
function followFavorites({ previewGif }: TenorGif, isFavorite: boolean): void {
  const category = findFavorites();
  const { favoritePreviews } = remembered();
  if (!category || !previewGif) return;
  if (isFavorite) {
    favoritePreviews.add(previewGif);
    category.preview.set(previewGif);
    return;
  }
  favoritePreviews.delete(previewGif);
  if (category.preview.peek() === previewGif) {
    category.preview.set(favoritePreviews.values().next().value ?? null);
  }
}
