import { getService } from '@/core/services';
import { pageFromAddress } from '@/routes/addresses';
import { findRouteDefinition } from '@/routes/defineRoute';
import { AppLinksService } from '@/services/device/AppLinksService';

/** Takes in links from outside, the one that started the app included. */
export function followLinks(): void {
  getService(AppLinksService).setOpener(
    (link) => void import('./handleLink').then((m) => m.routeInternalLink(link)),
  );
  if (typeof location === 'undefined') return;
  // The navigator has opened the pages that have an address.
  const link = new URL(location.href);
  const { pathname, searchParams } = link;
  const isOpen =
    pathname === '/'
      ? searchParams.has('tab')
      : findRouteDefinition(pathname.slice(1)) || pageFromAddress(link);
  if (isOpen ? link.hash : pathname !== '/' || link.search || link.hash) {
    void import('./handleLink').then(async (m) => {
      if (!isOpen) await m.openAddressedLink(link);
      m.openAddressedComment(link);
    });
  }
}
