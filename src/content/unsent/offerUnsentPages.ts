import { showErrorGrowl } from '@/core/errors';
import { deviceGallery } from '@/platform/gallery';
import { AppPageRoute } from '@/routes/AppRoute';
import { pageFromAddress } from '@/routes/addresses';
import { findRouteDefinition } from '@/routes/defineRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import type { UnsentPage } from '@/services/unsent/unsentTexts';
import type { WrittenValue } from '@/services/unsent/writeDown';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { plainText } from '../document/plainText';
import { readBack, readBackAll } from './readBack';

const EXCERPT_LENGTH = 80;

/** Opens the pages again with what was written on them, if the user wants that. */
export async function offerUnsentPages(pages: UnsentPage[]): Promise<boolean> {
  const photo = await deviceGallery.lostPhoto?.().catch(() => null);
  const answer = await showConfirmDialog({
    type: 'custom',
    title: 'Go on writing?',
    message: messageFor(pages, Boolean(photo)),
    confirmLabel: 'Go on',
    cancelLabel: 'Discard',
  });
  if (answer === undefined) return false;
  if (!answer) return true;
  try {
    for (const page of pages) rootNavigator.push(await openAgain(page));
    return true;
  } catch (error) {
    showErrorGrowl(error);
    return false;
  }
}

function messageFor(pages: UnsentPage[], hasPhoto: boolean): string {
  const words = pages.flatMap(({ values }) => Object.values(values).map(wordsOf)).find(Boolean);
  const [start = ''] = new RegExp(`^.{0,${EXCERPT_LENGTH}}(?!\\S)`, 's').exec(words ?? '') ?? [];
  const excerpt = start || (words ?? '').slice(0, EXCERPT_LENGTH);
  const more = excerpt.length < (words ?? '').length ? '...' : '';
  return [
    `You have not sent what you were writing: "${excerpt}${more}"`,
    ...(hasPhoto ? ['Your photo is there, too: add an image, and it is chosen.'] : []),
    ...(pages.some(({ isPart }) => isPart)
      ? ['Videos, and pictures that had not arrived, have to be added again.']
      : []),
  ].join('\n\n');
}

function wordsOf(value: WrittenValue): string {
  if (typeof value === 'string') return value.trim();
  const isText = typeof value === 'object' && value !== null && 'document' in value;
  return isText ? plainText(value.document).trim() : '';
}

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
  return page as AppPageRoute;
}
