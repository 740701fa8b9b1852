import { rootNavigator } from '@/routes/RouteNavigator';
import { RouteTracker } from '@/routes/RouteTracker';
import { outdatedRoute, redirectToOutdated } from '@/routes/startRoutes';
import { keepUnsentTexts } from '@/services/unsent/unsentTexts';

/** Takes the place of what is open. Before anything is, the start itself decides what opens. */
export function showOutdated(): void {
  if (!rootNavigator.peek().length || RouteTracker.isCurrent(outdatedRoute.name)) return;
  void keepUnsentTexts();
  void redirectToOutdated();
}
