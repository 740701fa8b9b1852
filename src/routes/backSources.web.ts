import { requestEscape, someoneObjects } from './back';
import { followBrowserHistory } from './browserHistory';

let leaveEscape = () => {};

function onKeyDown(event: KeyboardEvent): void {
  // A browser hands on the next key before it gets to a timer.
  leaveEscape();
  if (event.key !== 'Escape' || event.isComposing) return;
  leaveEscape = () => {
    leaveEscape = () => {};
    if (!event.defaultPrevented) requestEscape();
  };
  // Inputs keep their keys to themselves, so it is heard before them, and left to who takes it.
  setTimeout(() => leaveEscape());
}

/** The browser asks in its own words before it closes or reloads the app. */
function onBeforeUnload(event: BeforeUnloadEvent): void {
  if (someoneObjects()) event.preventDefault();
}

/** Hears the browser's Back, the Escape key, and that the browser's tab is about to close. */
export function listenForBack(): () => void {
  const stopFollowing = followBrowserHistory();
  window.addEventListener('keydown', onKeyDown, { capture: true });
  window.addEventListener('beforeunload', onBeforeUnload);
  return () => {
    stopFollowing();
    window.removeEventListener('keydown', onKeyDown, { capture: true });
    window.removeEventListener('beforeunload', onBeforeUnload);
  };
}
