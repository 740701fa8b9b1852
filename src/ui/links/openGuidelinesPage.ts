import { siteBaseUrl } from '@/platform/addresses';
import { openInAppBrowser } from './openInAppBrowser';

/** What the site asks of everybody who writes something there. */
export const openGuidelinesPage = () => openInAppBrowser(`${siteBaseUrl}/help/guidelines`);
