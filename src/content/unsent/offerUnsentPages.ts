/*
 * Asks whether the user wants to go on with texts that were never sent, and if so opens their
 * pages again. The kept pages are fetched first, summed up in a dialog, and then rebuilt and
 * pushed one by one, with `openAgain` reading their records back. After the waits it checks that
 * the same user is still signed in, and stops otherwise. A yes removes nothing here; the written
 * values are only noted in `handedBack` under the id of their page.
 */
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { deviceGallery } from '@/platform/gallery';
import { AppPageRoute } from '@/routes/AppRoute';
import { pageFromAddress } from '@/routes/addresses';
import { findRouteDefinition } from '@/routes/defineRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import { handedBack, untaken, without } from '@/services/unsent/handedBack';
import { changeKept, type UnsentPage } from '@/services/unsent/unsentTexts';
import type { WrittenValue } from '@/services/unsent/writeDown';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { plainText } from '../document/plainText';
import { readBack, readBackAll } from './readBack';

const EXCERPT_LENGTH = 80;

/** Opens the pages again with what was written on them, if the user wants that. */
export async function offerUnsentPages(user: Ref<User> | null): Promise<void> {
  // Each step may take its time, in which somebody else can sign in.
  const isThere = () => currentUserRef.peek() === user;
  if (!isThere()) return;
  const pages = await changeKept(untaken);
  // A photo merely adds a sentence to the dialog, so a platform without `lostPhoto`, or a failure
  // of it, must not keep the texts from being offered.
  const photo = await deviceGallery.lostPhoto?.().catch(() => null);
  if (pages.length === 0 || !isThere()) return;
  const answer = await showConfirmDialog({
    type: 'custom',
    title: 'Keep writing?',
    message: messageFor(pages, Boolean(photo)),
    confirmLabel: 'Keep writing',
    cancelLabel: 'Discard',
  });
  // Only a clear no discards. A dialog that was closed without an answer gives undefined, and the
  // pages stay kept for the next offer.
  if (answer === false) await changeKept((kept) => without(pages, kept));
  for (const page of answer ? pages : []) {
    try {
      const route = await openAgain(page);
      if (!isThere()) return;
      handedBack.set(page.id, route.written);
      rootNavigator.push(route);
    } catch (error) {
      // One page that can't be opened doesn't keep the others from opening.
      showErrorGrowl(error);
    }
  }
}

function messageFor(pages: UnsentPage[], hasPhoto: boolean): string {
  const excerpts = pages.flatMap(({ values }) => {
    const words = Object.values(values).map(wordsOf).find(Boolean);
    return words ? [`"${excerptOf(words)}"`] : [];
  });
  return [
    excerpts.length > 0
      ? `You haven't sent this yet: ${excerpts.join(', ')}`
      : "There's something you haven't sent yet.",
    ...(hasPhoto ? ['Your photo was saved, too. It will be selected when you add an image.'] : []),
    ...(pages.some(({ isPart }) => isPart)
      ? ["You'll need to add videos again, and images that hadn't finished uploading."]
      : []),
  ].join('\n\n');
}

/**
 * Cuts at the end of a word: the match shrinks until white space or the end follows. With a limit
 * of 8, "An owl sat" would become "An owl...". If the first word alone is longer than the limit,
 * nothing matches and the word itself is cut.
 */
function excerptOf(words: string): string {
  const [start = ''] = new RegExp(`^.{0,${EXCERPT_LENGTH}}(?!\\S)`, 's').exec(words) ?? [];
  const excerpt = start || words.slice(0, EXCERPT_LENGTH);
  return excerpt.length < words.length ? `${excerpt}...` : excerpt;
}

/**
 * Numbers, flags, dates, lists and records give an empty string, which makes `messageFor` go on to
 * the page's next value.
 */
function wordsOf(value: WrittenValue): string {
  if (typeof value === 'string') return value.trim();
  const isText = typeof value === 'object' && value !== null && 'document' in value;
  return isText ? plainText(value.document).trim() : '';
}

/**
 * An address is enough to make the page; without one, its arguments are read back. Failing there
 * fails the whole page, unlike a failing value further down.
 */
async function openAgain({ name, address, args, values }: UnsentPage): Promise<AppPageRoute> {
  const definition = findRouteDefinition(name);
  const page = address
    ? pageFromAddress(new URL(address, 'http://app'))
    : definition && new AppPageRoute(definition, (await readBackAll(args)) as never);
  if (!page) throw new Error(`The page ${name} can't be opened again.`);
  const written: Record<string, unknown> = {};
  for (const [field, value] of Object.entries(values)) {
    // A record that can't be read back (a community that is gone, say) is left out, and the words
    // are kept.
    const held = await readBack(value).catch(() => undefined);
    if (held !== undefined) written[field] = held;
  }
  page.written = written;
  // The next one may be of the same kind, and is no second tap.
  page.hasArrived = true;
  return page as AppPageRoute;
}
