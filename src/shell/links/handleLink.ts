import { loggableAddress } from '@/core/address';
import { showErrorGrowl } from '@/core/errors';
import { AppLogger } from '@/core/logger';
import { currentUserRef } from '@/models/currentUser';
import { ownHosts } from '@/platform/addresses';
import { closeInAppBrowser } from '@/platform/inAppBrowser';
import { runAfterAuth } from '@/services/account/afterAuth';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { openExternalLink } from '@/ui/links/openExternalLink';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { commentOf } from './followRedirect';
import { LinkRouter } from './LinkRouter';
import { openLinkedCommentSheet } from './linkHooks';
import { linkTable } from './linkTable';
import { withSafeScheme } from './withSafeScheme';

const GUESTS_ONLY = 'To use this link, log out and open it again.';

const logger = new AppLogger('Routing');
const router = new LinkRouter(linkTable);

/** Paths that contain a token or a code, which must not be logged. */
const SECRET_PATHS = /^(\/(?:reset-password|authorize)\/[^/]+\/|\/x\/claim\/)[^/]+/;

/** A link as logs may show it. */
function loggableLink({ origin, pathname }: URL): string {
  return loggableAddress(origin + pathname.replace(SECRET_PATHS, '$1***'));
}

function matchHere(link: URL) {
  const match = router.match(link);
  if (!match) return null;
  const { allowLoggedIn = true, allowLoggedOut = false } = match.route;
  return (currentUserRef.peek() ? allowLoggedIn : allowLoggedOut) ? match : null;
}

/** Follows a link to a page of the app, to one of the site, or out of the app. */
export async function handleLink(
  link: URL,
  { confirm = true }: { confirm?: boolean } = {},
): Promise<void> {
  if (!ownHosts.includes(link.host)) return openExternalLink(link.href, { confirm });
  const safeLink = withSafeScheme(link);
  const match = matchHere(safeLink);
  logger.info(match ? 'Going to a link in the app.' : 'Opening a link of the site.', {
    link: loggableLink(link),
  });
  if (!match) return openInAppBrowser(safeLink.href);
  try {
    await match.route.open(match.values, safeLink);
  } catch (error) {
    logger.severe('Failed to follow a link.', error, { link: loggableLink(link) });
    showErrorGrowl(error, { alreadyReported: true });
  }
}

function parseLink(text: string): URL | null {
  try {
    return new URL(text);
  } catch {
    return null;
  }
}

/** Links that came from outside the app: only the site's own are the app's business. */
export async function routeInternalLink(text: string): Promise<void> {
  const link = parseLink(text);
  if (!link || !ownHosts.includes(link.host)) return;
  await closeInAppBrowser();
  await handleLink(link);
}

/** A browser has followed a comment's permalink by itself, to the page that the comment is on. */
export function openAddressedComment(link: URL): void {
  const comment = commentOf(link);
  if (!comment || comment === 'unknown owner') return;
  runAfterAuth(() => void openLinkedCommentSheet(comment.id, comment.owner));
}

/** In a browser the address bar is a link too, but one that must not lead out of the app. */
export async function openAddressedLink(link: URL): Promise<void> {
  if (link.pathname === '/' && !link.search && !link.hash) return;
  if (matchHere(link)) return routeInternalLink(link.href);
  if (!router.match(link)) return;
  // As a page of the site it would open in a new tab, which would do the same.
  if (currentUserRef.peek()) showGrowlSnackbar('error', { message: GUESTS_ONLY });
  else runAfterAuth(() => void routeInternalLink(link.href));
}
