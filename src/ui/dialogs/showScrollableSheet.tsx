import type { ReactNode } from 'react';
import { Keyboard } from 'react-native';
import { ModalRoute, type ModalSettings } from '@/routes/AppRoute';
import { closeRoute, pushBuiltRoute } from '@/routes/pushRoute';
import { DraggableSheetBody, FittingSheet } from './SheetFrame';
import type { CloseModal } from './showAppDialog';

type SheetContent<Result> = (close: CloseModal<Result>) => ReactNode;

interface SheetSurroundings {
  /** Wraps the sheet, for example in the theme of the user or game that it is about. */
  around?: (sheet: ReactNode) => ReactNode;
  /** For sheets whose choice can be seen on the page. */
  leavesPageBright?: boolean;
}

interface ScrollableSheetOptions extends SheetSurroundings {
  /** How much of the screen the sheet may take. */
  heightFraction?: number;
  closesOnNavigation?: boolean;
}

const alone = (sheet: ReactNode) => sheet;

/**
 * Opens a sheet as high as its content, named so that trackers can tell it from a page. Resolves
 * with what it is closed with.
 */
export function showScrollableSheet<Result>(
  name: string | null,
  content: SheetContent<Result>,
  options: ScrollableSheetOptions = {},
): Promise<Result | undefined> {
  const { heightFraction, around = alone, ...settings } = options;
  return openSheet({ name, ...settings }, (close) =>
    around(<FittingSheet heightFraction={heightFraction}>{content(close)}</FittingSheet>),
  );
}

/** Opens a sheet for details: it covers a bit over half of the screen and can be dragged open. */
export function showAppSheet<Result>(
  name: string,
  content: SheetContent<Result>,
  { around = alone, ...settings }: SheetSurroundings = {},
): Promise<Result | undefined> {
  return openSheet({ name, ...settings }, (close) =>
    around(<DraggableSheetBody>{content(close)}</DraggableSheetBody>),
  );
}

function openSheet<Result>(
  settings: Omit<ModalSettings, 'kind'>,
  draw: (close: CloseModal<Result>) => ReactNode,
): Promise<Result | undefined> {
  Keyboard.dismiss();
  const route = new ModalRoute<Result>({ kind: 'sheet', ...settings }, () => draw(close));
  const close: CloseModal<Result> = (result) => closeRoute(route, result);
  return pushBuiltRoute(route);
}
