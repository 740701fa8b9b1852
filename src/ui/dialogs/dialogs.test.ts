import { requestBack } from '@/routes/back';
import { popAppRoute } from '@/routes/pushRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import { replaceWithRootRoute } from '@/routes/startRoutes';
import { isTap } from './ModalSurroundings';
import { runWithBlockingRoute } from './runWithBlockingRoute';
import { draggableSheetSizes, scrollableSheetLimit } from './sheetSizes';
import { confirmationLabels, showConfirmDialog } from './showConfirmDialog';

test.each([
  [800, 40, undefined, 636],
  [800, 40, 1, 760],
])('a sheet on a screen %d high with %d at its top may take', (height, top, fraction, limit) => {
  expect(scrollableSheetLimit(height, top, fraction)).toBe(limit);
});

test('a sheet of details opens at a bit over half of the screen', () => {
  const { initial, smallest, largest } = draggableSheetSizes(800, 40);
  expect([initial, smallest, largest].map((share) => share.toFixed(3))).toEqual([
    '0.540',
    '0.515',
    '0.900',
  ]);
});

test.each([
  [4, 2, true],
  [4, 3, false],
])('a finger that moved by %d and %d has tapped: %s', (dx, dy, tapped) => {
  expect(isTap({ x: 10, y: 10 }, { x: 10 + dx, y: 10 + dy })).toBe(tapped);
});

test.each([
  [{}, 'Yes', 'No'],
  [{ type: 'ok', confirmLabel: 'Buy' }, 'OK', 'Cancel'],
  [{ type: 'custom' }, 'Yes', 'No'],
  [{ type: 'custom', confirmLabel: 'Buy', cancelLabel: 'Keep' }, 'Buy', 'Keep'],
] as const)('%j is answered with %s or %s', (options, confirm, cancel) => {
  expect(confirmationLabels(options)).toEqual({ confirm, cancel });
});

test('nobody goes back while a blocking task runs, and everybody can when it fails', async () => {
  void replaceWithRootRoute();
  let fail = (_: Error) => {};
  const task = runWithBlockingRoute(() => new Promise<void>((_, reject) => (fail = reject)));
  requestBack();
  expect(rootNavigator.peek()).toHaveLength(2);
  fail(new Error('offline'));
  await expect(task).rejects.toThrow('offline');
  expect(rootNavigator.peek()).toHaveLength(1);
});

test.each([
  [true, 'confirmed'],
  [false, 'cancelled'],
  [undefined, undefined],
])('a question that is closed with %s is answered: %s', async (result, told) => {
  void replaceWithRootRoute();
  let heard: string | undefined;
  const tell = (what: string) => () => {
    // The question has left by now, so that what is shown next lies over the page.
    heard = rootNavigator.peek().length === 1 ? what : 'too early';
  };
  const answer = showConfirmDialog({ onConfirm: tell('confirmed'), onCancel: tell('cancelled') });
  popAppRoute(result);
  expect([await answer, heard]).toEqual([result, told]);
});
