import { dismissBrowser, openBrowserAsync } from 'expo-web-browser';

const CLOSES_WITHIN_MS = 1000;

/** A browser tab inside the app, with a way back to it. */
export async function showInAppBrowser(address: string): Promise<void> {
  await openBrowserAsync(address);
}

/**
 * Makes way for a page of the app that somebody comes to from outside: on an iPhone it would open
 * behind the browser. Android puts the app in front.
 */
export async function closeInAppBrowser(): Promise<void> {
  // The call fails where there is no browser, and one that never came up may not tell of its end.
  const end = new Promise((done) => setTimeout(done, CLOSES_WITHIN_MS));
  await Promise.race([dismissBrowser(), end]).catch(() => {});
}
