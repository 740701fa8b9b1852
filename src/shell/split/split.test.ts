import { registerService } from '@/core/services';
import type { AppPageRoute } from '@/routes/AppRoute';
import { requestBack } from '@/routes/back';
import { defineRoute } from '@/routes/defineRoute';
import { buildPageRoute, pushRoute } from '@/routes/pushRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import { replaceWithRootRoute } from '@/routes/startRoutes';
import { SystemNavigationService } from '@/services/shell/SystemNavigationService';
import { SplitDrag } from './splitDrag';

test.each([
  ['released at 0.61 springs back', [390], ['0.61', 'back']],
  ['that reaches 0.59 closes at once', [390, 410, 500], ['0.61', 'closed']],
  ['upwards goes no further than open', [-50], ['1.00', 'back']],
])('a drag %s', (_what, moves, expected) => {
  const seen: string[] = [];
  const drag = new SplitDrag({
    set: (value) => seen.push(value.toFixed(2)),
    springBack: () => seen.push('back'),
    close: () => seen.push('closed'),
  });
  drag.start(1, 0);
  drag.start(2, 0);
  drag.move(2, 900, 1000);
  for (const y of moves) drag.move(1, y, 1000);
  drag.end(2);
  drag.end(1);
  expect(seen).toEqual(expected);
});

test('Back closes the top pane, and with the last one its page', () => {
  const service = registerService(new SystemNavigationService());
  const closed: string[] = [];
  const open = (name: string) =>
    service.openSplitNavPane(name, () => null, { onClosed: () => closed.push(name) });
  void replaceWithRootRoute();
  void pushRoute(defineRoute('pane-test'));
  const page = rootNavigator.peek().at(-1) as AppPageRoute;
  open('comments');
  open('replies');
  requestBack();
  expect([closed, page.openPanes.peek().map(({ name }) => name)]).toEqual([
    ['replies'],
    ['SplitNav::comments'],
  ]);
  requestBack();
  expect([closed, rootNavigator.peek().length]).toEqual([['replies', 'comments'], 1]);

  open('over the first page');
  requestBack();
  expect(rootNavigator.peek()).toHaveLength(1);

  const together = buildPageRoute(defineRoute('pane-test-2'), undefined) as AppPageRoute;
  service.openSplitNavPane('comments', () => null, { route: together });
  expect(rootNavigator.peek().at(-1)).toBe(together);
});
