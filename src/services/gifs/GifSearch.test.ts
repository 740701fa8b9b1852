import type { JsonMap } from '@/core/jsonTypes';
import { transport } from '@/platform/transport';
import { GifSearch, toggleFavoriteGif } from './GifSearch';

const send = jest.mocked(transport);

const answer = (payload: JsonMap, status = 200) =>
  send.mockResolvedValueOnce({
    status,
    headers: { 'content-type': ['application/json'] },
    text: JSON.stringify({ payload }),
  });

const gifs = (...ids: string[]) => ({
  results: ids.map((id) => ({ id, previewGif: `/${id}.gif`, favorite: true })),
});

test('a search reads at most four pages, and shows no GIF twice', async () => {
  const search = new GifSearch();
  await search.search('  ');
  expect(send).not.toHaveBeenCalled();
  answer(gifs('a', 'b'));
  await search.search(' frog ');
  await search.search('frog');
  for (const page of [gifs('b', 'c'), gifs('d'), gifs('e')]) {
    answer(page);
    await search.results.loadMore();
  }
  await search.results.loadMore();
  expect(
    search.results.items
      .peek()
      .map(({ id }) => id)
      .join(''),
  ).toBe('abcde');
  expect(send.mock.calls.map(([{ url }]) => url.split('?')[1])).toEqual(
    [0, 1, 2, 3].map((page) => `q=frog&page=${page}`),
  );
});

test('the category of the favorites shows one of them', async () => {
  const search = new GifSearch();
  answer({ categories: [{ searchterm: 'favorites', previewGif: '/a.gif' }, { searchterm: 'x' }] });
  await search.start();
  answer(gifs('a', 'b'));
  await search.search('Favorites');
  const [a, b] = search.results.items.peek();
  const preview = () => search.categories.peek()?.[0]?.preview.peek();
  if (!a || !b) throw new Error('GIFs are missing.');
  const steps: [typeof a, JsonMap, string | null][] = [
    [a, { success: true }, '/b.gif'],
    [b, { success: false }, '/b.gif'],
    [b, { success: true }, null],
    [a, { success: true }, '/a.gif'],
  ];
  for (const [gif, payload, shown] of steps) {
    answer(payload);
    await toggleFavoriteGif(gif).catch(() => {});
    expect(preview()).toBe(shown);
  }
  expect([a.favorite.peek(), b.favorite.peek()]).toEqual([true, false]);
});
