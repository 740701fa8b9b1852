import { openBrowserAsync } from 'expo-web-browser';

/** A browser tab inside the app, with a way back to it. */
export async function showInAppBrowser(address: string): Promise<void> {
  await openBrowserAsync(address);
}
