import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppButton } from '@/ui/button/AppButton';
import { Appearing } from '@/ui/motion/Appearing';
import { space } from '@/ui/theme/spacing';

interface CloseButtonProps {
  isShown: boolean;
  onPress: () => void;
}

/** Closes a full screen. Screen readers still find it while it is hidden. */
export function CloseButton({ isShown, onPress }: CloseButtonProps) {
  const { top, right } = useSafeAreaInsets();
  return (
    <Appearing
      isShown={isShown}
      isTouched
      style={[styles.place, { top: top + space.md, right: right + space.md }]}
    >
      <AppButton
        icon="unfullscreen"
        iconSize={24}
        overlay
        textColor="#ffffff"
        accessibilityLabel="Close"
        onPress={onPress}
      />
    </Appearing>
  );
}

const styles = StyleSheet.create({ place: { position: 'absolute' } });
