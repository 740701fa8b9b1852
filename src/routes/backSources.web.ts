import { ModalRoute } from './AppRoute';
import { requestBack } from './back';
import { followBrowserHistory } from './browserHistory';
import { rootNavigator } from './RouteNavigator';

/** Escape closes what lies over a page, never the page itself. */
function onKeyDown(event: KeyboardEvent): void {
  if (event.key !== 'Escape' || event.defaultPrevented || event.isComposing) return;
  const top = rootNavigator.peek().at(-1);
  if (top instanceof ModalRoute || top?.activeBackRule) requestBack();
}

/** Hears the browser's Back and the Escape key. */
export function listenForBack(): () => void {
  const stopFollowing = followBrowserHistory();
  window.addEventListener('keydown', onKeyDown);
  return () => {
    stopFollowing();
    window.removeEventListener('keydown', onKeyDown);
  };
}
