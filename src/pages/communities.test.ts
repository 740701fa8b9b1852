/*
 * Each case puts one community page on top, marks its community as shown, asks for a target, and
 * then compares the number of community pages and the recorded channel calls.
 */
import { registerService } from '@/core/services';
import { Community, ModelService } from '@/models';
import { pushRoute } from '@/routes/pushRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import { replaceWithRootRoute } from '@/routes/startRoutes';
import { OpenCommunity } from '@/services/communities/OpenCommunity';
import { showCommunity } from '@/services/communities/shownCommunity';
import { communityRoute, openCommunityPage } from './communities';

test.each([
  ['its address', { path: 'rogue' }, 1],
  ['its id', { id: 5 }, 1],
  ['the address of another one', { path: 'pixels' }, 2],
])('an open community is turned to a channel, not opened again, by %s', (_, target, pages) => {
  registerService(new ModelService());
  void replaceWithRootRoute();
  const page = new OpenCommunity(Community.register({ id: 5, path: 'rogue' }));
  const turn = jest.spyOn(page, 'selectChannel');
  void pushRoute(communityRoute, { path: 'rogue' });
  // The opener needs this as well as the page pushed above: the route name tells that a community
  // page is on top, the shown community tells which one it is.
  const leave = showCommunity(page);
  void openCommunityPage('linkRouter', { ...target, channel: 'deaths' });
  const open = rootNavigator.peek().filter(({ name }) => name === communityRoute.name);
  expect([open.length, turn.mock.calls]).toEqual([pages, pages === 1 ? [['deaths']] : []]);
  leave();
});
