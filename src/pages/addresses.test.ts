import { AppPageRoute } from '@/routes/AppRoute';
import { addressOf, pageFromAddress } from '@/routes/addresses';
import { allRouteDefinitions, type RouteDefinition } from '@/routes/defineRoute';
import { addressedPages } from '../../tests/journeys/addressedPages';
import './allPages';
import { communityRoute } from './communities';
import { gameRoute } from './games';
import { postFeedRoute } from './posts';
import { profileFollowsRoute, profileRoute } from './profiles';
import { questRoute } from './quests';
import { realmRoute } from './realms';
import { searchRoute } from './search';

const page = <Args>(definition: RouteDefinition<Args>, args: Args) =>
  new AppPageRoute(definition, args) as AppPageRoute;

test.each<[address: string, AppPageRoute]>([
  ['/@mila-fox', page(profileRoute, { username: 'mila-fox' })],
  ['/profile?id=7', page(profileRoute, { id: 7 })],
  ['/c/pixel%20art', page(communityRoute, { path: 'pixel art' })],
  ['/c/pixels/wips', page(communityRoute, { path: 'pixels', channel: 'wips' })],
  ['/realm/horror', page(realmRoute, { path: 'horror' })],
  ['/games/night-owls/77', page(gameRoute, { id: 77, slug: 'night-owls' })],
  ['/profile/follows?id=7&tab=following', page(profileFollowsRoute, { id: 7, tab: 'following' })],
  ['/quests/12', page(questRoute, { id: 12 })],
  ['/search?query=%23owls', page(searchRoute, { query: '#owls' })],
])('%s is the address of a page, and opens it again', (address, route) => {
  expect(addressOf([route])).toBe(address);
  const { pathname, search } = new URL(address, 'https://quorvel.test');
  const opened = pageFromAddress({ pathname, search });
  expect(opened?.name).toBe(route.name);
  expect(opened?.args).toEqual(route.args);
});

test.each(['/games/owl/x7', '/quests/all', '/c/a/b/c', '/@', '/game?id=x', '/press'])(
  '%s opens nothing',
  (pathname) => {
    const link = new URL(pathname, 'https://quorvel.test');
    expect(pageFromAddress(link)).toBeNull();
  },
);

test('the journeys that look for obstacles know every page with an address', () => {
  // Pages with a feed have the address of the post that they show.
  const isFeed = (paths: readonly string[] = []) => paths.includes(`/${postFeedRoute.name}`);
  const pages = [...allRouteDefinitions()].filter(
    ({ toAddress, paths }) => toAddress && !isFeed(paths),
  );
  expect(Object.keys(addressedPages).sort()).toEqual(pages.map(({ name }) => name).sort());
});
