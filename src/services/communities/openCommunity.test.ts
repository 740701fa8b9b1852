/*
 * Drives an OpenCommunity page against canned answers and judges it by the feeds it asks for and
 * the tiles it shows. The helper open sets the answers, registers community 5 and returns the page
 * with two probes, one for the feed requests so far and one for the selection and tiles. Answers
 * must be in place before the page asks, and a later answerPaths call takes over from the earlier
 * one.
 */
import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { Community, CommunityChannel, EmberlitPost, ModelService } from '@/models';
import { togglePostFeatured } from './featuredPosts';
import { FRONTPAGE, OpenCommunity } from './OpenCommunity';

/**
 * Channel 2 is a competition and gets no tile, so the tiles are 1 and 3.
 */
const channels = [
  { id: 1, title: 'runs' },
  { id: 2, title: 'a_jam', type: 'competition' },
  { id: 3, title: 'deaths' },
];

// The tests reuse the same ids with other contents, such as channel 1 archived in one and renamed
// in another, so each starts with a new model service.
beforeEach(() => {
  registerService(new ModelService());
});

function open(channel?: string) {
  const feeds = answerPaths({
    '/fetch/community/': { items: [], posts: [] },
    '/mobile/community/': { channels, hasArchivedChannels: false, owner: { id: 1 } },
  });
  const page = new OpenCommunity(Community.register({ id: 5, path: 'rogue' }), { channel });
  const asked = async () => {
    // Selecting or sorting isn't awaited, so pending work gets a turn before the requests are
    // counted.
    await new Promise(setImmediate);
    return feeds.filter((path) => path.startsWith('/web/posts'));
  };
  const look = () => [page.selectedId.peek(), page.tiles.map((it) => it.peek().id)];
  return { page, asked, look };
}

test.each([
  ['at a channel', 'deaths', 3, 'channels[]=deaths'],
  ['where no tile leads', 'a_jam', FRONTPAGE, 'channels[]=featured&frontpage-feed-type='],
  ['without a channel', undefined, FRONTPAGE, 'channels[]=featured&frontpage-feed-type='],
])('opened %s, it reads that feed only', async (_, channel, id, query) => {
  const { page, asked, look } = open(channel);
  await page.load();
  expect(look()).toEqual([id, [1, 3]]);
  expect(await asked()).toEqual([expect.stringContaining(query)]);
});

test('a channel is read once, and again after its order or its place has changed', async () => {
  const { page, asked, look } = open('runs');
  await page.load();
  page.select(3);
  page.select(1);
  // Loading reads channel 1, selecting 3 reads that, and going back to 1 adds nothing, which makes
  // two.
  expect(await asked()).toHaveLength(2);
  page.sortBy('hot');
  expect(await asked()).toHaveLength(2);
  page.sortBy('new');
  expect((await asked())[2]).toContain('channels[]=new&channels[]=runs');

  // Registering id 1 again updates the selected channel. Once placed among the archived ones it
  // loses its tile, so the selection falls back to the frontpage.
  const archived = CommunityChannel.register({ id: 1, is_archived: true });
  page.placeChannel(archived);
  expect(look()).toEqual([FRONTPAGE, [3]]);
  expect([page.hasArchivedChannels.peek(), page.archivedChannels.peek()]).toEqual([
    true,
    [archived],
  ]);
  page.dropChannel(1);
  expect(page.hasArchivedChannels.peek()).toBe(false);
});

test('a channel that somebody has renamed is read by its new name, and no other one again', async () => {
  const { page, asked, look } = open('runs');
  await page.load();
  page.select(3);
  page.select(1);
  // Lets the earlier reads go out under the old answers, so that the list below holds only what
  // the second load asks for.
  await asked();
  const now = answerPaths({
    '/fetch/community/': { items: [], posts: [] },
    '/mobile/community/': { channels: [{ id: 1, title: 'speedruns' }, channels[2]] },
  });
  await page.load();
  await new Promise(setImmediate);
  expect(look()).toEqual([1, [1, 3]]);
  const read = now.filter((path) => path.startsWith('/web/posts'));
  expect(read).toEqual([expect.stringContaining('channels[]=speedruns')]);
});

test('a post that is featured stands on the open frontpage at once, until it no longer is', async () => {
  const { page } = open();
  await page.load();
  const feed = page.feeds.peek().get(FRONTPAGE);
  await feed?.reload();
  const answer = (featured_on: number | null) => {
    const placement = { id: 8, community: { id: 5, path: 'rogue' }, featured_on };
    const post = { id: 6, user: { id: 1 }, communities: [placement] };
    answerPaths({ 'communities/manage': { success: true, post } });
    return post;
  };
  // Registered with featured_on null, so the first toggle below takes the path that features.
  const [placement] = EmberlitPost.register(answer(null)).peek().communities.peek();
  if (!placement) throw new Error('It stands nowhere.');
  // The value doubles as the expected count: 1 features the post and leaves one item, null takes
  // it off and leaves 0. The second round relies on the first answer having updated the same
  // placement.
  for (const featuredOn of [1, null]) {
    answer(featuredOn);
    await togglePostFeatured(placement.peek());
    expect(feed?.items.peek()).toHaveLength(featuredOn ?? 0);
  }
});

test('a page whose staff could not be read is there all the same, and can ask for it again', async () => {
  const { page } = open();
  // Null stands for a failed request. Its issue must land in staffErrors and leave the page's own
  // errors empty.
  answerPaths({ '/mobile/community/': null, '/fetch/': { items: [], posts: [] } });
  await page.loadStaff();
  expect([page.staff.peek(), page.staffErrors.issue.peek(), page.errors.issue.peek()]).toEqual([
    null,
    'generalConnection',
    null,
  ]);
});
