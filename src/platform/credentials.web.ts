import type { Credentials } from './credentials';

export const sessionIsCookie = true;

/** The browser adds the session cookie by itself; the time zone goes along as a plain one. */
export function credentialHeaders({ deviceToken, timeZoneOffset }: Credentials) {
  // biome-ignore lint/suspicious/noDocumentCookie: the Cookie Store API is missing in some browsers
  document.cookie = `qvtz=${timeZoneOffset}; path=/; SameSite=Lax`;
  return { 'x-qv-app-device-token': deviceToken };
}

/** That header never reaches a script. */
export const sessionTokenIn = (_headers: object): string | null => null;
