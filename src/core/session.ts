import { credentialHeaders, sessionTokenIn } from '@/platform/credentials';
import { LocalPref } from './prefs';
import { randomAlphanumericString } from './randomText';

/** Only phones hold it; in a browser the session is a cookie that no script reads. */
export const authTokenPref = new LocalPref<string>('auth-token', '', { secret: true });
export const deviceTokenPref = new LocalPref<string>('device-token', '', { secret: true });

const DEVICE_TOKEN_LENGTH = 128;

export const readAuthToken = (): Promise<string> => authTokenPref.get();

let makingDeviceToken: Promise<string> | null = null;

/** Identifies this installation. Made once, also when the first requests start together. */
async function readDeviceToken(): Promise<string> {
  const stored = await deviceTokenPref.get();
  if (stored) return stored;
  makingDeviceToken ??= makeDeviceToken().finally(() => {
    makingDeviceToken = null;
  });
  return makingDeviceToken;
}

async function makeDeviceToken(): Promise<string> {
  const token = randomAlphanumericString(DEVICE_TOKEN_LENGTH);
  await deviceTokenPref.set(token);
  return token;
}

/** Seconds east of UTC. */
export const timeZoneOffset = (): number => -new Date().getTimezoneOffset() * 60;

export async function readCredentialHeaders(): Promise<Record<string, string>> {
  const deviceToken = await readDeviceToken();
  const sessionToken = await readAuthToken();
  return credentialHeaders({ deviceToken, sessionToken, timeZoneOffset: timeZoneOffset() });
}

/** Keeps the session that an answer hands out, or has taken away. */
export async function storeSessionCookie(headers: Record<string, string[]>): Promise<void> {
  const token = sessionTokenIn(headers);
  if (token !== null) await authTokenPref.set(token);
}

/** Forgets the session that an answer has ended, unless the same answer hands out another one. */
export async function forgetSession(headers: Record<string, string[]>): Promise<void> {
  if (!sessionTokenIn(headers)) await authTokenPref.set('');
}
