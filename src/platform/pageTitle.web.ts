const APP_NAME = 'Quorvel';

/** What tabs, the history and screen readers call the page that is open. */
export function setPageTitle(title: string): void {
  document.title = title ? `${title} · ${APP_NAME}` : APP_NAME;
}
