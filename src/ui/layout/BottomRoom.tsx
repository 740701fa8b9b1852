import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** Ends what scrolls: its last part comes up from behind the system's bar. */
export function BottomRoom() {
  const { bottom } = useSafeAreaInsets();
  return bottom > 0 && <View style={{ height: bottom }} />;
}
