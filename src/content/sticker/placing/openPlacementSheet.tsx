import { Keyboard } from 'react-native';
import { ModalRoute } from '@/routes/AppRoute';
import { closeRoute, pushBuiltRoute } from '@/routes/pushRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import { PlacementRun } from './PlacementRun';
import { PlacementView } from './PlacementView';
import type { StickerPlacementScope } from './StickerScope';

const NAME = 'sticker-sheet';

/** Lets the user put stickers on what a page shows; resolves when the sheet is closed. */
export async function openPlacementSheet(scope: StickerPlacementScope): Promise<void> {
  if (rootNavigator.peek().some(({ name }) => name === `Modal::${NAME}`)) return;
  Keyboard.dismiss();
  const route = new ModalRoute({ kind: 'overlay', name: NAME, duration: 200 }, () => (
    <PlacementView run={run} />
  ));
  const run = new PlacementRun(scope, () => closeRoute(route));
  const wereShown = scope.rootTarget.layerVisible.peek();
  const closed = pushBuiltRoute(route);
  scope.sheetShown.set(true);
  void run.start();
  await closed;
  scope.sheetShown.set(false);
  run.leave();
  if (!run.hasPlaced && !wereShown) scope.rootTarget.showLayer({ show: false });
}
