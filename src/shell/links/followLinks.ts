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
  if (findRouteDefinition(location.pathname.slice(1)) || pageFromAddress(location)) return;
  const link = new URL(location.href);
  if (link.pathname !== '/' || link.search || link.hash) {
    void import('./handleLink').then((m) => m.openAddressedLink(link));
  }
}
