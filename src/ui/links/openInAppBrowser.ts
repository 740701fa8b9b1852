import { AppLogger } from '@/core/logger';
import { showInAppBrowser } from '@/platform/inAppBrowser';

const logger = new AppLogger('Routing');

/** Shows a page of the web without leaving the app. */
export async function openInAppBrowser(address: string): Promise<void> {
  if (!/^https?:\/\//i.test(address)) return;
  try {
    await showInAppBrowser(address);
  } catch (error) {
    logger.severe('Failed to open the in-app browser.', error);
  }
}
