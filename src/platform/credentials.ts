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
