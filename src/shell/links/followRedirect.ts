/*
 * Asks where a shortened link leads and opens that: the sheet of a comment on the site, the in-app
 * browser if the comment's owner can't be told, or `openLink` for the rest. As `openLink` may lead
 * back here, a shared count ends circles.
 */
import { appHeaders } from '@/core/http';
import { readCredentialHeaders } from '@/core/session';
import { ownHosts } from '@/platform/addresses';
import { canReadRedirects, readRedirect } from '@/platform/redirects';
import { decode } from '@/routes/pathPattern';
import type { CommentOwner } from '@/services/comments/linkedComment';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { openLink } from '@/ui/links/openLink';
import { openLinkedCommentSheet } from './linkHooks';
import { withSafeScheme } from './withSafeScheme';

const MOST_REDIRECTS = 5;

/**
 * Calls under way, nested ones included. An outer call counts until what it has opened is done, so
 * a chain stops after five.
 */
let followed = 0;

/** Shortened links stand for others. Goes where one leads, but not in circles. */
export async function followRedirect(link: URL): Promise<void> {
  if (!canReadRedirects) return openInAppBrowser(link.href);
  if (followed >= MOST_REDIRECTS) return;
  followed++;
  try {
    const location = await readRedirect(link.href, await headersFor(link));
    if (!location) return;
    const target = withSafeScheme(new URL(location, link));
    const comment = ownHosts.includes(target.host) ? commentOf(target) : null;
    if (comment === 'unknown owner') await openInAppBrowser(target.href);
    else if (comment) await openLinkedCommentSheet(comment.id, comment.owner);
    else await openLink(target.href);
  } finally {
    followed--;
  }
}

/** The session goes to the site's main host alone, and never over plain http. */
const headersFor = async ({ protocol, host }: URL): Promise<Record<string, string>> => ({
  ...appHeaders,
  ...(protocol === 'https:' && host === ownHosts[0] && (await readCredentialHeaders())),
});

interface LinkedComment {
  id: number;
  owner: CommentOwner;
}

/** The comment that a link points to, and whose it is. */
export function commentOf({ href }: URL): LinkedComment | 'unknown owner' | null {
  const at = href.lastIndexOf('#comment-');
  if (at < 0) return null;
  const id = Number(href.slice(at + '#comment-'.length));
  // An empty number becomes 0 and `#comment-abc` NaN: neither names a comment.
  if (!Number.isInteger(id) || id <= 0) return 'unknown owner';
  // Query and last slash go first, as the patterns below look at the end of the path.
  const page = href
    .slice(0, at)
    .replace(/[?].*$/, '')
    .replace(/\/$/, '');
  const user = /\/@([^/]+)$/.exec(page)?.[1];
  if (user) return { id, owner: { user: decode(user) } };
  // `/p/my-great-post-abc12` gives `abc12`, `/games/owl-post/77` gives `77`.
  const last = /[-/](\w+)$/.exec(page)?.[1] ?? '';
  if (page.includes('/p/') && last) return { id, owner: { post: last } };
  if (page.includes('/games/') && /^\d+$/.test(last)) return { id, owner: { game: Number(last) } };
  return 'unknown owner';
}
