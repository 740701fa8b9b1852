import { getService } from '@/core/services';
import { findRouteDefinition } from '@/routes/defineRoute';
import { AppLinksService } from '@/services/device/AppLinksService';

/** Takes in links from outside, the one that started the app included. */
export function followLinks(): void {
  getService(AppLinksService).setOpener(
    (link) => void import('./handleLink').then((m) => m.routeInternalLink(link)),
  );
  if (typeof location === 'undefined') return;
  // The names of the app's own pages are read by the navigator.
  if (findRouteDefinition(location.pathname.slice(1))) return;
  const link = new URL(location.href);
  if (link.pathname !== '/' || link.search || link.hash) {
    void import('./handleLink').then((m) => m.openAddressedLink(link));
  }
}
