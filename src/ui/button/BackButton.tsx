import { View } from 'react-native';
import { requestBack } from '@/routes/back';
import { keepsFocus } from '@/ui/touch/keepsFocus';
import { BACK } from '@/ui/touch/secondTap';
import { AppButton } from './AppButton';

/**
 * Leads back; `closes` says that this gives up what the page was opened for. Who is asked then, and
 * stays, goes on writing where they were.
 */
export const BackButton = ({ closes = false }: { closes?: boolean }) => (
  <View {...keepsFocus}>
    <AppButton
      icon={closes ? 'remove' : 'chevron-left'}
      iconSize={20}
      accessibilityLabel={closes ? 'Close' : BACK}
      onPress={() => void requestBack()}
    />
  </View>
);
