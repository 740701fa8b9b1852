import { ErrorControllerIssue } from '@/core/errors';
import { HttpError } from '@/core/failures';
import { EndTrigger } from './EndTrigger';
import { PagedList } from './PagedList';
import { type PageStrategy, pageNumbers, positions, scrollIds } from './pageStrategies';

const PAGE = 4;

/** Holds entries newest first and hands them out in pages of four. */
class Site {
  entries: string[] = [];
  failing = false;
  requests = 0;
  /** While set, answers wait until they are let go. */
  waiting: (() => void)[] | null = null;

  constructor(count: number) {
    this.entries = Array.from({ length: count }, (_, i) => `e${i + 1}`);
  }

  async read(from: number): Promise<{ items: string[] }> {
    this.requests++;
    const items = this.entries.slice(from, from + PAGE);
    const failing = this.failing;
    if (this.waiting) await new Promise<void>((go) => this.waiting?.push(go));
    if (failing) throw new HttpError('The site is away');
    return { items };
  }
}

const pageSize = PAGE;
const strategies: Record<string, (site: Site) => PageStrategy<string>> = {
  'page numbers': (site) => pageNumbers((page) => site.read((page - 1) * PAGE), { pageSize }),
  'pages that end with an empty one': (site) => pageNumbers((page) => site.read((page - 1) * PAGE)),
  positions: (site) =>
    positions<string, string>(
      (last) => site.read(last === null ? 0 : site.entries.indexOf(last) + 1),
      (held) => held.at(-1) as string,
      { pageSize },
    ),
  'scroll ids': (site) =>
    scrollIds(
      async (id) => {
        const { items } = await site.read(Number(id));
        return { items, scrollId: Number(id) + items.length };
      },
      { pageSize },
    ),
};

interface Scene {
  site: Site;
  list: PagedList<string>;
}

const shown = ({ list }: Scene) => list.items.peek().join(' ');
const all = (count: number) => new Site(count).entries.join(' ');

const cases: [string, entries: number, (scene: Scene) => Promise<void>][] = [
  [
    'reads page after page, and then asks no more',
    10,
    async (scene) => {
      const { list, site } = scene;
      for (let i = 0; i < 9; i++) await list.loadMore();
      expect(shown(scene)).toBe(all(10));
      expect([list.hasMore.peek(), site.requests <= 4]).toEqual([false, true]);
    },
  ],
  [
    'has one request at a time',
    10,
    async (scene) => {
      await Promise.all([scene.list.loadMore(), scene.list.loadMore()]);
      expect([scene.site.requests, shown(scene)]).toEqual([2, all(8)]);
    },
  ],
  [
    'drops the late answer of a load that a refresh overtook',
    10,
    async (scene) => {
      const { list, site } = scene;
      const letGo: (() => void)[] = [];
      site.waiting = letGo;
      const more = list.loadMore();
      site.entries = ['new', ...site.entries];
      const refresh = list.refresh();
      letGo[1]?.();
      await refresh;
      letGo[0]?.();
      await more;
      expect(shown(scene)).toBe('new e1 e2 e3');
      site.waiting = null;
      await list.loadMore();
      expect(shown(scene)).toBe('new e1 e2 e3 e4 e5 e6 e7');
    },
  ],
  [
    'drops the late answer of an older query',
    4,
    async (scene) => {
      const { list, site } = scene;
      const letGo: (() => void)[] = [];
      site.waiting = letGo;
      const old = list.refresh();
      await list.readFrom(pageNumbers(async () => ({ items: ['found'], hasMore: false })));
      letGo[0]?.();
      await old;
      expect(shown(scene)).toBe('found');
    },
  ],
  [
    'keeps its rows when a further page fails, and can ask for it again',
    10,
    async (scene) => {
      const { list, site } = scene;
      site.failing = true;
      await list.loadMore();
      expect([shown(scene), list.hasFailedMore.peek(), list.isLoadingMore.peek()]).toEqual([
        all(4),
        true,
        false,
      ]);
      site.failing = false;
      await list.loadMore();
      expect([shown(scene), list.hasFailedMore.peek()]).toEqual([all(8), false]);
    },
  ],
  [
    'tells of a first page that fails, until a retry works',
    0,
    async ({ list, site }) => {
      site.failing = true;
      await list.refresh();
      expect(list.errors.issue.peek()).toBe(ErrorControllerIssue.generalConnection);
      site.failing = false;
      await list.errors.retry();
      expect(list.errors.issue.peek()).toBeNull();
    },
  ],
  [
    'keeps its rows when a refresh fails',
    10,
    async (scene) => {
      const { list, site } = scene;
      site.failing = true;
      await list.refresh();
      site.failing = false;
      await list.loadMore();
      expect([shown(scene), list.errors.issue.peek()]).toEqual([all(8), null]);
    },
  ],
  [
    'keeps a further page that came while a refresh failed',
    10,
    async (scene) => {
      const { list, site } = scene;
      const letGo: (() => void)[] = [];
      site.waiting = letGo;
      const more = list.loadMore();
      site.failing = true;
      const refresh = list.refresh();
      for (const go of letGo) go();
      await Promise.all([more, refresh]);
      expect([shown(scene), list.isLoadingMore.peek()]).toEqual([all(8), false]);
      site.waiting = null;
      site.failing = false;
      await list.loadMore();
      expect(shown(scene)).toBe(all(10));
    },
  ],
  [
    'catches up further down, where the rows stay that its first page still leads to',
    10,
    async (scene) => {
      const { list, site } = scene;
      await list.loadMore();
      site.entries = ['new', ...site.entries];
      await list.catchUp();
      expect(shown(scene)).toBe(`new ${all(8)}`);
      await list.loadMore();
      expect(shown(scene)).toBe(`new ${all(10)}`);
      const news = ['n1', 'n2', 'n3', 'n4', 'n5'];
      site.entries = [...news, ...site.entries];
      await list.catchUp();
      expect(shown(scene)).toBe('n1 n2 n3 n4');
      while (list.hasMore.peek()) await list.loadMore();
      expect(list.items.peek()).toEqual(site.entries);
    },
  ],
  [
    'keeps what was added and taken out while a refresh was on its way',
    10,
    async (scene) => {
      const { list, site } = scene;
      const letGo: (() => void)[] = [];
      site.waiting = letGo;
      const refresh = list.refresh();
      list.removeWhere((item) => item === 'e2');
      list.addFirst('mine');
      for (const go of letGo) go();
      await refresh;
      expect(shown(scene)).toBe('mine e1 e3 e4');
    },
  ],
  [
    'is empty after a refresh that found nothing',
    4,
    async (scene) => {
      scene.site.entries = [];
      await scene.list.refresh();
      expect([shown(scene), scene.list.isLoaded.peek(), scene.list.hasMore.peek()]).toEqual([
        '',
        true,
        false,
      ]);
    },
  ],
  [
    'asks for more until the screen is full',
    30,
    async (scene) => {
      const trigger = new EndTrigger(scene.list.loadMore);
      const look = () =>
        trigger.check({
          offset: 0,
          viewHeight: 800,
          contentHeight: scene.list.items.peek().length * 100,
        });
      for (let i = 0; i < 6; i++) {
        const looking = look();
        await jest.advanceTimersByTimeAsync(1000);
        await looking;
      }
      expect(shown(scene)).toBe(all(12));
    },
  ],
];

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

describe.each(Object.entries(strategies))('a list of %s', (_, strategyFor) => {
  test.each(cases)('%s', async (_name, entries, play) => {
    const site = new Site(entries);
    const list = new PagedList(strategyFor(site), { keyOf: (item) => item });
    await list.refresh();
    await play({ site, list });
  });
});

test('what the site took from the end of a list goes when it catches up', async () => {
  const site = new Site(2);
  const list = new PagedList(pageNumbers(() => site.read(0), { pageSize }));
  await list.refresh();
  site.entries = ['e1'];
  await list.catchUp();
  expect(list.items.peek()).toEqual(['e1']);
});

test('entries that moved to the next page are shown once', async () => {
  const site = new Site(8);
  const list = new PagedList(strategies['page numbers']?.(site) as PageStrategy<string>, {
    keyOf: (item) => item,
  });
  await list.refresh();
  site.entries = ['n1', 'n2', 'n3', 'n4', ...site.entries];
  await list.loadMore();
  expect(list.items.peek()).toEqual(new Site(8).entries);
});

test.each([
  ['taken out', true],
  ['that stay on the screen', false],
])('nobody is left out after items %s have left the site', async (_, areTakenOut) => {
  const site = new Site(30);
  const gone = ['e1', 'e3', 'e6', 'e7', 'e8'];
  const isListed = (item: string) => site.entries.includes(item);
  const list = new PagedList(
    pageNumbers((page) => site.read((page - 1) * PAGE), { pageSize, isListed }),
    { keyOf: (item) => item },
  );
  await list.refresh();
  await list.loadMore();
  await list.loadMore();
  site.entries = site.entries.filter((item) => !gone.includes(item));
  if (areTakenOut) list.removeWhere((item) => gone.includes(item));
  site.failing = true;
  await list.loadMore();
  site.failing = false;
  const before = site.requests;
  while (list.hasMore.peek()) await list.loadMore();
  expect(list.items.peek().filter(isListed)).toEqual(site.entries);
  expect(site.requests - before).toBeLessThan(8);
});

test('a site that says the same for ever is not asked for ever', async () => {
  const fetch = jest.fn(async () => ({ items: ['a'] }));
  const list = new PagedList(pageNumbers(fetch), { keyOf: (item) => item });
  await list.refresh();
  await list.loadMore();
  const asked = fetch.mock.calls.length;
  await list.loadMore();
  expect([list.items.peek(), list.hasMore.peek()]).toEqual([['a'], false]);
  expect([asked < 20, fetch.mock.calls.length]).toEqual([true, asked]);
});

test('a list with rows of its own does not ask again and again for a first page that failed', async () => {
  const site = new Site(2);
  const list = new PagedList(pageNumbers(() => site.read(0), { pageSize }));
  list.items.set(['mine']);
  site.failing = true;
  await list.refresh();
  expect([list.items.peek(), list.followsScroll]).toEqual([['mine'], false]);

  site.failing = false;
  await list.refresh();
  expect([list.items.peek(), list.hasFailedRefresh.peek()]).toEqual([['e1', 'e2'], false]);
});

test('an error stands only until the list is read anew, or a retry has worked', async () => {
  const site = new Site(2);
  const pages = pageNumbers(() => site.read(0), { pageSize });
  const list = new PagedList(pages);
  site.failing = true;
  await list.refresh();
  const failed = list.errors.issue.peek();
  for (const readAgain of [list.refresh, () => list.readFrom(pages)]) {
    const reading = readAgain();
    expect(list.errors.issue.peek()).toBeNull();
    await reading;
    expect(list.errors.issue.peek()).toBe(failed);
  }
  site.failing = false;
  const retry = list.errors.retry();
  expect(list.errors.issue.peek()).toBe(failed);
  await retry;
  expect([list.errors.issue.peek(), list.items.peek()]).toEqual([null, ['e1', 'e2']]);
});
