import { defineHook } from '@/core/hook';
import { AppLogger } from '@/core/logger';
import { currentUserRef } from '@/models/currentUser';
import { privateNotes } from '@/platform/privateNotes';
import { AppPageRoute } from '@/routes/AppRoute';
import { ownAddressOf } from '@/routes/addresses';
import { rootNavigator } from '@/routes/RouteNavigator';
import { hasWords, type WrittenMap, writeDownAll } from './writeDown';

/*
 * Keeps unsent texts when their page goes:
 *
 *     await keepUnsentTexts();      // before the pages go, or the system may end the app
 *     await forgetUnsentTexts();    // they are still there
 *
 * Every form that a page makes with `useForm` takes part, by the values of its fields. Passwords are
 * left out. Pages open again by their address or their arguments: one about a kind of record that
 * `content/unsent/readBack` doesn't know yet needs a line there.
 */

const logger = new AppLogger('UnsentTexts');

/** A page that somebody was writing on: how it is opened again, and what its inputs held. */
export interface UnsentPage {
  name: string;
  /** Where the page has one, it takes the place of the arguments. */
  address: string | null;
  args: WrittenMap;
  values: WrittenMap;
  /** Some of it, as videos, could not be kept. */
  isPart: boolean;
}

/** Asks the user whether to go on with these pages; false: they have not answered. */
export const offerUnsentPages =
  defineHook<(pages: UnsentPage[]) => Promise<boolean>>('offerUnsentPages');

const keyFor = (userId: number) => `unsent-texts/${userId}`;

/** Keeps what the changed forms of all open pages hold, for the signed-in user alone. */
export async function keepUnsentTexts(): Promise<void> {
  const user = currentUserRef.peek()?.peek();
  const pages = rootNavigator.peek().flatMap(unsentOn);
  if (!user || pages.length === 0) return;
  await privateNotes.setItem(keyFor(user.id), JSON.stringify(pages));
}

export async function forgetUnsentTexts(): Promise<void> {
  const user = currentUserRef.peek()?.peek();
  if (user) await privateNotes.removeItem(keyFor(user.id));
}

/** Called when the main page stands. What was taken or refused is gone, what wasn't answered stays. */
export async function offerUnsentTexts(): Promise<void> {
  const user = currentUserRef.peek()?.peek();
  const kept = user && (await privateNotes.getItem(keyFor(user.id)));
  if (!kept || currentUserRef.peek()?.peek() !== user) return;
  try {
    if (await offerUnsentPages(JSON.parse(kept))) await privateNotes.removeItem(keyFor(user.id));
  } catch (error) {
    logger.severe('Could not offer what was written.', error);
  }
}

function unsentOn(route: unknown): UnsentPage[] {
  // Sheets can't be opened again, nor pages with a callback, whose caller is gone.
  if (!(route instanceof AppPageRoute)) return [];
  const args = Object.values((route.args ?? {}) as object);
  if (args.some((arg) => typeof arg === 'function')) return [];
  const held: object = Object.assign({}, ...[...route.unsent].map((read) => read()));
  if (!Object.values(held).some(hasWords)) return [];
  const page: UnsentPage = {
    name: route.name,
    address: ownAddressOf(route),
    args: writeDownAll(route.args ?? {}),
    values: {},
    isPart: false,
  };
  page.values = writeDownAll(held, () => {
    page.isPart = true;
  });
  return [page];
}
