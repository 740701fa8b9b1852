export interface Credentials {
  sessionToken: string;
  deviceToken: string;
  /** Seconds east of UTC. */
  timeZoneOffset: number;
}

/** Whether the session is a cookie that only the browser sees. */
export const sessionIsCookie: boolean = false;

export function credentialHeaders(credentials: Credentials): Record<string, string> {
  const { sessionToken, deviceToken, timeZoneOffset } = credentials;
  if (!sessionToken) return {};
  return {
    'x-qv-app-device-token': deviceToken,
    cookie: `frontend=${sessionToken}; qvtz=${timeZoneOffset};`,
  };
}

/**
 * Phones join an answer's cookies into one line, with or without a blank. A comma in a date or value
 * has no name after it, and two "=" only fill up a value.
 */
const BETWEEN_COOKIES = /,\s*(?=[^\s;,=]+=(?!=))/;
/** The end of a cookie that is taken away: its time is up at once, or long ago. */
const REMOVED = /;\s*(max-age=(0\b|-)|expires=[^;]*[ -](19)?[67]\d\b)/i;

/** Null where an answer says nothing of a session, empty where it takes it away. */
export function sessionTokenIn(headers: Record<string, string[]>): string | null {
  const tokens = (headers['set-cookie'] ?? [])
    .flatMap((line) => line.split(BETWEEN_COOKIES))
    .filter((cookie) => /^\s*frontend\s*=/.test(cookie))
    .map((cookie) => (REMOVED.test(cookie) ? '' : cookie.replace(/^[^=]*=|;.*/g, '').trim()));
  // A renewed session may come along with the end of the last one.
  return tokens.filter(Boolean).at(-1) ?? tokens[0] ?? null;
}
