import { siteBaseUrl } from '@/platform/addresses';
import { openInAppBrowser } from './openInAppBrowser';

/** The site's guidelines for everybody who writes something there. */
export const openGuidelinesPage = () => openInAppBrowser(`${siteBaseUrl}/help/guidelines`);
