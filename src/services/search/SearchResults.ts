import { trackSearch, trackSearchResults } from '@/core/analytics';
import { apiRequest } from '@/core/api';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { getIfType, getPayloadList, type JsonMap, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { Community, Game, Realm, type StoreModel, User } from '@/models';
import { FeedController } from '@/services/feeds/FeedController';

/** The kinds of results beside posts, with the site's name for their number. */
const countNames = {
  realms: 'realmsCount',
  users: 'userCount',
  communities: 'communityCount',
  games: 'gameCount',
} as const;

export type FoundKind = keyof typeof countNames;

interface FoundList<Item> {
  kind: FoundKind;
  perPage: number;
  register: (entries: readonly unknown[]) => Ref<Ref<Item>[]>;
  /** Further parameters for the first page. */
  besides?: JsonMap;
}

/**
 * All that one text finds. Every kind is read by itself, so none waits for another, and another
 * search is another object: what this one still waits for reaches nobody.
 */
export class SearchResults {
  /** How many there are of each; null until the site has told. */
  readonly counts = new Ref<Readonly<Record<FoundKind, number>> | null>(null);
  readonly postsFeed: FeedController;
  readonly realms = this.listOf({
    kind: 'realms',
    perPage: 12,
    register: (entries) => Realm.registerList(entries),
    besides: Object.fromEntries(Object.values(countNames).map((name) => [name, true])),
  });
  readonly users = this.listOf({
    kind: 'users',
    perPage: 24,
    register: (entries) => User.registerList(entries),
  });
  readonly communities = this.listOf({
    kind: 'communities',
    perPage: 40,
    register: (entries) => Community.registerList(entries),
  });
  readonly games = this.listOf({
    kind: 'games',
    perPage: 24,
    register: (entries) => Game.registerList(entries),
  });

  constructor(readonly query: string) {
    this.postsFeed = FeedController.forSearch(query);
    void this.realms.refresh();
  }

  close(): void {
    this.postsFeed.detach();
  }

  private listOf<Item extends StoreModel>({ kind, perPage, register, besides }: FoundList<Item>) {
    const read = async (pos: number) => {
      const fields = { ...(pos === 1 && besides), [kind]: { pos, perPage } };
      const answer = await this.ask(fields);
      if (pos === 1 && besides) this.takeCounts(answer);
      const entries = getPayloadList(answer[kind]);
      return { items: register(entries).peek(), received: entries.length };
    };
    return new PagedList(pageNumbers(read), { keyOf: (item) => item.peek().id });
  }

  private ask(fields: JsonMap): Promise<JsonMap> {
    trackSearch(this.query);
    trackSearchResults(this.query);
    return apiRequest('/mobile/search', { data: { q: this.query, _fields: fields } });
  }

  private takeCounts(answer: JsonMap): void {
    const count = (kind: FoundKind) => getIfType(answer[countNames[kind]], payloadTypes.int) ?? 0;
    this.counts.set({
      realms: count('realms'),
      users: count('users'),
      communities: count('communities'),
      games: count('games'),
    });
  }
}
