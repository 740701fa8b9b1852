import { attempt } from '@/core/attempt';
import { defineHook } from '@/core/hook';
import { AppLogger } from '@/core/logger';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { privateNotes } from '@/platform/privateNotes';
import { AppPageRoute } from '@/routes/AppRoute';
import { ownAddressOf } from '@/routes/addresses';
import { rootNavigator } from '@/routes/RouteNavigator';
import { hasWords, type WrittenMap, writeDownAll } from './writeDown';

/*
 * Keeps unsent texts when their page goes:
 *
 *     void keepUnsentTexts();      // right before the pages go
 *
 * While people are away from the app on their phone it happens by itself (`textsWhileAway`). Every
 * form that a page makes with `useForm` takes part, by the values of its fields. Passwords are left
 * out. Pages open again by their address or their arguments: one about a kind of record that
 * `content/unsent/readBack` doesn't know yet needs a line there.
 */

const logger = new AppLogger('UnsentTexts');

/** A page that somebody was writing on: how it is opened again, and what its inputs held. */
export interface UnsentPage {
  /** That of its route. */
  id: string;
  name: string;
  /** Where the page has one, it takes the place of the arguments. */
  address: string | null;
  args: WrittenMap;
  values: WrittenMap;
  /** Some of it, as videos, could not be kept. */
  isPart: boolean;
}

/** Asks whether to go on with what is kept, if that user is still there. */
export const offerUnsentPages =
  defineHook<(user: Ref<User> | null) => Promise<void>>('offerUnsentPages');

/** Keeps what the changed forms of all open pages hold, for the signed-in user alone. */
export async function keepUnsentTexts(): Promise<void> {
  const pages = unsentPages();
  if (pages.length === 0) return;
  // In one step, since a phone may end the app before another.
  const copies = new Set(pages.map(({ id }) => awayId(id)));
  await changeKept((kept) => [...kept.filter(({ id }) => !copies.has(id)), ...pages]);
}

/** Of the copy that is kept of an open page while people are away. */
export const awayId = (id: string): string => `open/${id}`;

/** Called when the main page stands. What wasn't answered, or taken by its form, stays. */
export async function offerUnsentTexts(): Promise<void> {
  const user = currentUserRef.peek();
  const pages = await changeKept((kept) => kept);
  if (pages.length > 0) {
    await attempt(logger, 'offer what was written', () => offerUnsentPages(user));
  }
}

let lastChange = Promise.resolve();

/** Changes what is kept for the user. Each change goes on from what the last one wrote. */
export async function changeKept(
  change: (kept: UnsentPage[]) => UnsentPage[],
): Promise<UnsentPage[]> {
  const user = currentUserRef.peek()?.peek();
  let pages: UnsentPage[] = [];
  if (!user) return pages;
  const key = `unsent-texts/${user.id}`;
  lastChange = lastChange.then(() =>
    attempt(logger, 'keep what is written', async () => {
      const text = await privateNotes.getItem(key);
      pages = change(text ? JSON.parse(text) : []);
      if (pages.length > 0) await privateNotes.setItem(key, JSON.stringify(pages));
      else if (text) await privateNotes.removeItem(key);
    }),
  );
  await lastChange;
  return pages;
}

export function unsentPages(): UnsentPage[] {
  return rootNavigator.peek().flatMap(unsentOn);
}

function unsentOn(route: unknown): UnsentPage[] {
  // Sheets can't be opened again, nor pages with a callback, whose caller is gone.
  if (!(route instanceof AppPageRoute)) return [];
  // The name on a sign-in page is no text of the one whom it has just let in.
  if (route.definition.opensSignedOut) return [];
  const args = Object.values((route.args ?? {}) as object);
  if (args.some((arg) => typeof arg === 'function')) return [];
  const held: object = Object.assign({}, ...[...route.unsent].map((read) => read()));
  if (!Object.values(held).some(hasWords)) return [];
  const page: UnsentPage = {
    id: route.id,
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
