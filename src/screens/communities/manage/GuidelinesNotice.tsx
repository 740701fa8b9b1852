/*
 * Shows a reminder to be respectful that opens the site's community guidelines in the in-app
 * browser when pressed.
 */
import { siteBaseUrl } from '@/platform/addresses';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { AppText, TextSpan } from '@/ui/text/AppText';

export const GuidelinesNotice = () => (
  <AppText role="link" onPress={() => void openInAppBrowser(`${siteBaseUrl}/community-guidelines`)}>
    Remember to be respectful and follow our <TextSpan color="link">Community Guidelines.</TextSpan>
  </AppText>
);
