import { View } from 'react-native';
import { space } from '@/ui/theme/spacing';
import { AppButton } from './AppButton';

/** The foot of a sheet, below its content. */
export const SheetCloseButton = ({ onPress }: { onPress: () => void }) => (
  <View style={{ paddingTop: space.md }}>
    <AppButton label="Close" variant="solid" block onPress={onPress} />
  </View>
);
