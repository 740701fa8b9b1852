import { attempt } from '@/core/attempt';
import { defineHook } from '@/core/hook';
import { AppLogger } from '@/core/logger';
import { currentUserRef } from '@/models/currentUser';
import { onLifecycleChange } from '@/platform/lifecycle';
import { privateNotes } from '@/platform/privateNotes';
import { AppPageRoute, type InputValues } from '@/routes/AppRoute';
import { ownAddressOf } from '@/routes/addresses';
import { rootNavigator } from '@/routes/RouteNavigator';
import { hasWords, type WrittenMap, writeDownAll } from './writeDown';

/*
 * Keeps unsent texts when their page goes:
 *
 *     void keepUnsentTexts();      // right before the pages go
 *
 * While people are away it happens by itself, since the system may end the app. Every form that a
 * page makes with `useForm` takes part, by the values of its fields. Passwords are left out. Pages
 * open again by their address or their arguments: one about a kind of record that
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

/** Asks the user whether to go on with these pages. True: they want none of them any more. */
export const offerUnsentPages =
  defineHook<(pages: UnsentPage[]) => Promise<boolean>>('offerUnsentPages');

const keyFor = (userId: number) => `unsent-texts/${userId}`;

/** Pages that are still open, and whose texts are kept only until people are back. */
let openIds: readonly string[] = [];

/**
 * What was handed to pages that were opened again, by the ids of the earlier ones. Their forms take
 * it out of here once they have loaded; until then it stays kept.
 */
const handedBack = new Map<string, InputValues>();

export const handBack = (page: UnsentPage, written: InputValues): void =>
  void handedBack.set(page.id, written);

/** Keeps what the changed forms of all open pages hold, for the signed-in user alone. */
export const keepUnsentTexts = (): Promise<void> => keep(unsentPages(), { areOpen: false });

/** From now on, texts outlive an app that the system ends while people are away. */
export function keepTextsWhileAway(): void {
  onLifecycleChange((state) => {
    void keep(state === 'resumed' ? [] : unsentPages(), { areOpen: true });
  });
  // What was sent closes its page, be it that people are away or had to go on with it.
  rootNavigator.addListener(() => {
    void keep(openIds.length > 0 ? unsentPages() : [], { areOpen: true });
  });
}

/** Adds pages, in the place of those that were still open the last time. */
async function keep(pages: UnsentPage[], { areOpen }: { areOpen: boolean }): Promise<void> {
  const user = currentUserRef.peek()?.peek();
  const ids = pages.map(({ id }) => id);
  const replaced = [...openIds, ...ids];
  openIds = areOpen ? ids : [];
  if (!user || replaced.length + handedBack.size === 0) return;
  await attempt(logger, 'keep what is written', () =>
    changeKept(user.id, (kept) => [...kept.filter(({ id }) => !replaced.includes(id)), ...pages]),
  );
}

/** Called when the main page stands. What wasn't answered, or taken by its form, stays. */
export async function offerUnsentTexts(): Promise<void> {
  const user = currentUserRef.peek()?.peek();
  if (!user) return;
  await attempt(logger, 'offer what was written', async () => {
    const pages = await changeKept(user.id, (kept) => kept);
    if (pages.length === 0 || currentUserRef.peek()?.peek() !== user) return;
    if (!(await offerUnsentPages(pages))) return;
    const ids = pages.map(({ id }) => id);
    await changeKept(user.id, (kept) => kept.filter(({ id }) => !ids.includes(id)));
  });
}

let lastChange: Promise<unknown> = Promise.resolve();

/** One change waits for the other, as each goes on from what the last one wrote. */
function changeKept(
  userId: number,
  change: (kept: UnsentPage[]) => UnsentPage[],
): Promise<UnsentPage[]> {
  const run = async () => {
    const text = await privateNotes.getItem(keyFor(userId));
    const kept: UnsentPage[] = text ? JSON.parse(text) : [];
    const pages = change(kept.flatMap(untakenPart));
    if (pages.length > 0) await privateNotes.setItem(keyFor(userId), JSON.stringify(pages));
    else if (text) await privateNotes.removeItem(keyFor(userId));
    for (const id of handedBack.keys()) {
      if (!pages.some((page) => page.id === id)) handedBack.delete(id);
    }
    return pages;
  };
  const changed = lastChange.then(run, run);
  lastChange = changed;
  return changed;
}

function untakenPart(page: UnsentPage): UnsentPage[] {
  const left = handedBack.get(page.id);
  if (!left) return [page];
  if (!Object.values(left).some(hasWords)) return [];
  const values = Object.entries(page.values).filter(([name]) => name in left);
  return [{ ...page, values: Object.fromEntries(values) }];
}

const unsentPages = (): UnsentPage[] => rootNavigator.peek().flatMap(unsentOn);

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
