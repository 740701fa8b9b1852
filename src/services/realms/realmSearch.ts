import { apiRequest } from '@/core/api';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { getPayloadList } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { Realm } from '@/models';

const PAGE_SIZE = 12;

/** The realms that a text finds; without one, those that the site suggests. */
export const realmSearch = (text: string): PagedList<Ref<Realm>> =>
  new PagedList(
    pageNumbers(async (page) => ({ items: await fetchRealms(text.trim(), page) }), {
      pageSize: PAGE_SIZE,
    }),
    { keyOf: (realm) => realm.peek().id },
  );

async function fetchRealms(query: string, page: number): Promise<readonly Ref<Realm>[]> {
  const { realms } = await apiRequest(query === '' ? '/mobile/galaxy' : '/mobile/search', {
    data: {
      // The site wants it encoded, inside of the body too.
      ...(query !== '' && { q: encodeURIComponent(query) }),
      _fields: { realms: { pos: page, perPage: PAGE_SIZE } },
    },
  });
  return Realm.registerList(getPayloadList(realms)).peek();
}
