/*
 * Shows an icon without text, so the accessibility label is its only name.
 */
import { AppButton } from './AppButton';

export const MoreOptionsButton = ({ onPress }: { onPress: () => void }) => (
  <AppButton icon="ellipsis-v" accessibilityLabel="More Options" onPress={onPress} />
);
