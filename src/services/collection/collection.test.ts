import { drawErrorGrowl } from '@/core/errors';
import { registerService } from '@/core/services';
import { siteAnswer } from '@/core/testing';
import { ModelService, User } from '@/models';
import { type HttpCall, transport } from '@/platform/transport';
import { VeskydexCollectionController } from './VeskydexCollectionController';

const PER_PAGE = 2;

/** A site with so many stickers, which come out of two packs. */
function answerWith(count: number) {
  const asked: object[] = [];
  jest.mocked(transport).mockReset();
  jest.mocked(transport).mockImplementation(async ({ url, body }: HttpCall) => {
    const fields = JSON.parse(String(body))._fields;
    if (url.includes('/mobile/user/')) return siteAnswer({ hasSales: true });
    if (url.includes('/mobile/sticker')) {
      asked.push(fields.packs.id);
      return siteAnswer({ packs: [{ id: 1, name: 'One' }] });
    }
    const start = fields.collectibles.pos ?? 0;
    const rows = Array.from({ length: count }, (_, id) => ({
      id: `Sticker:${id + 1}`,
      type: 'Sticker',
      acquisition: [
        {
          id: `pack-${id % 2}`,
          method: 'pack-open',
          sticker_pack_id: (id % 2) + 1,
          sticker_pack_is_premium: false,
          sticker_pack_is_charge_reward: false,
        },
      ],
    }));
    return siteAnswer({
      collectibles: { Sticker: rows.slice(start, start + PER_PAGE) },
      collectibleCount: { Sticker: count },
      per_page: PER_PAGE,
    });
  });
  return asked;
}

beforeEach(() => {
  registerService(new ModelService());
});

test('a collection reads on until it has all, and asks for each pack once', async () => {
  const packs = answerWith(5);
  const collection = new VeskydexCollectionController(User.register({ id: 9, username: 'ada' }));
  await collection.load();

  const [stickers, ...others] = collection.sections;
  expect(others).toEqual([]);
  const lengths = [];
  while (stickers?.list.hasMore.peek()) {
    lengths.push(stickers.list.items.peek().length);
    await stickers.list.loadMore();
  }
  expect([lengths, stickers?.list.items.peek().length]).toEqual([[2, 4], 5]);
  expect(packs).toEqual([[1, 2]]);
  const entries = [...collection.packs.entries.peek()].map(([id, entry]) => [
    id,
    entry.peek().isLoading,
    entry.peek().pack?.peek().name,
  ]);
  expect(entries).toEqual([
    [1, false, 'One'],
    [2, false, undefined],
  ]);
});

test('a collection that cannot be read again stays as it was', async () => {
  answerWith(2);
  const growls: string[] = [];
  drawErrorGrowl.fill((text) => growls.push(text));
  const collection = new VeskydexCollectionController(User.register({ id: 9, username: 'ada' }));
  await collection.load();
  jest.mocked(transport).mockRejectedValue(new Error('offline'));
  await collection.load();

  expect(collection.errors.issue.peek()).toBeNull();
  expect(collection.sections[0]?.list.items.peek()).toHaveLength(2);
  expect(growls).toHaveLength(1);
});
