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
  const isOpen = findRouteDefinition(location.pathname.slice(1)) || pageFromAddress(location);
  const link = new URL(location.href);
  if (isOpen ? link.hash : link.pathname !== '/' || link.search || link.hash) {
    void import('./handleLink').then(async (m) => {
      if (!isOpen) await m.openAddressedLink(link);
      m.openAddressedComment(link);
    });
  }
}
