import { requestBack } from '@/routes/back';
import { AppButton } from './AppButton';

/** Leads back; `closes` says that this gives up what the page was opened for. */
export const BackButton = ({ closes = false }: { closes?: boolean }) => (
  <AppButton
    icon={closes ? 'remove' : 'chevron-left'}
    iconSize={20}
    accessibilityLabel={closes ? 'Close' : 'Back'}
    onPress={() => void requestBack()}
  />
);
