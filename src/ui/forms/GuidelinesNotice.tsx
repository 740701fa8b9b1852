import { siteBaseUrl } from '@/platform/addresses';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { AppText, TextSpan } from '@/ui/text/AppText';

/** Stands where people begin to write something for others. */
export const GuidelinesNotice = () => (
  <AppText role="link" onPress={() => void openInAppBrowser(`${siteBaseUrl}/community-guidelines`)}>
    Remember to be respectful and follow our <TextSpan color="link">Community Guidelines.</TextSpan>
  </AppText>
);
