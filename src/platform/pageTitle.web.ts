const APP_NAME = 'Quorvel';

/** Sets the title of the page, which tabs, the history and screen readers show. */
export function setPageTitle(title: string): void {
  document.title = title ? `${title} · ${APP_NAME}` : APP_NAME;
}
