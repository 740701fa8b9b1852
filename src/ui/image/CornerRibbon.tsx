import { StyleSheet, View } from 'react-native';
import { AppIcon } from '@/ui/icons/AppIcon';
import { spokenAs } from '@/ui/text/spokenAs';
import { elevation4Shadows } from '@/ui/theme/shadows';

/** Marks the picture that it stands in as the user's own: a pink band over its corner. */
export const CornerRibbon = ({ label }: { label: string }) => (
  <View {...spokenAs('img', label)} style={styles.corner}>
    <View style={styles.band}>
      <AppIcon name="check" size={12} color="#ffffff" style={styles.icon} />
    </View>
  </View>
);

const styles = StyleSheet.create({
  corner: {
    position: 'absolute',
    top: 0,
    left: 0,
    width: '30%',
    aspectRatio: 1,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  band: {
    width: '200%',
    height: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#f11a5c',
    boxShadow: elevation4Shadows,
    transform: [{ rotate: '-45deg' }],
  },
  icon: { transform: [{ rotate: '45deg' }] },
});
