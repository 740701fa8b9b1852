/*
 * Draws a white chevron in a translucent black circle, with fixed colors in place of the
 * palette's; since no text is shown, `label` is what names it.
 */
import { StyleSheet, View } from 'react-native';
import { AppIcon } from '@/ui/icons/AppIcon';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface RoundArrowButtonProps {
  /** Where it leads. */
  label: string;
  onPress: () => void;
}

/** Leads on from a picture; dark under every theme. */
export const RoundArrowButton = ({ label, onPress }: RoundArrowButtonProps) => (
  <View style={styles.around}>
    <Tappable aria-label={label} onPress={onPress} style={styles.circle}>
      <AppIcon name="chevron-right" size={24} color="#ffffff" />
    </Tappable>
  </View>
);

/**
 * The radius is half of the side, which makes the square a circle. The padding lies outside the
 * part that can be tapped.
 */
const styles = StyleSheet.create({
  around: { padding: space.lg },
  circle: {
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.54)',
  },
});
