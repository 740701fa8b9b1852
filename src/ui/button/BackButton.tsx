import { requestBack } from '@/routes/back';
import { AppButton } from './AppButton';

export const BackButton = () => (
  <AppButton
    icon="chevron-left"
    iconSize={20}
    accessibilityLabel="Back"
    onPress={() => void requestBack()}
  />
);
