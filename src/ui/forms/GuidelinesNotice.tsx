import { openGuidelinesPage } from '@/ui/links/openGuidelinesPage';
import { AppText, TextSpan } from '@/ui/text/AppText';

/** Stands where people begin to write something for others. */
export const GuidelinesNotice = () => (
  <AppText role="link" onPress={() => void openGuidelinesPage()}>
    Remember to be respectful and follow our <TextSpan color="link">Community Guidelines.</TextSpan>
  </AppText>
);
