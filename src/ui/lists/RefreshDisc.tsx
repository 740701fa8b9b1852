import { StyleSheet, View } from 'react-native';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { floatingShadows } from '@/ui/theme/shadows';

export const REFRESH_DISC_SIZE = 40;
/** Where the disc stands while it is busy; pulling it that far starts it. */
export const REFRESH_REST = 56;
/** How far it comes down at most. */
export const REFRESH_REACH = 96;

/**
 * The disc that follows a finger which pulls a list down. Draw it only while it is out: even an
 * invisible spinner keeps a browser drawing.
 */
export function RefreshDisc() {
  const { surface } = usePalette();
  return (
    <View style={[styles.disc, { backgroundColor: surface }]}>
      <CircleProgress size={20} />
    </View>
  );
}

const styles = StyleSheet.create({
  disc: {
    width: REFRESH_DISC_SIZE,
    height: REFRESH_DISC_SIZE,
    borderRadius: REFRESH_DISC_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: floatingShadows,
  },
});
