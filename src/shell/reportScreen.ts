import { trackScreenView } from '@/core/analytics';
import { rootRoute } from '@/routes/startRoutes';

let last = '';

/** Tells analytics what is looked at, once until that changes. */
export function reportScreen(name: string): void {
  // The main page says by itself which of its tabs it shows.
  if (name === last || name === rootRoute.name) return;
  last = name;
  trackScreenView(name);
}
