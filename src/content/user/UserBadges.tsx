/*
 * Provides the partner and verified badges, each drawn at the size it is given and named for
 * screen readers.
 */
import { StyleSheet, View } from 'react-native';
import { partnerBadge } from '@/ui/assets/brand';
import { AppIcon } from '@/ui/icons/AppIcon';
import { BundledImage } from '@/ui/image/BundledImage';
import { spokenAs } from '@/ui/text/spokenAs';
import { usePalette } from '@/ui/theme/AppThemeScope';

export const PartnerBadge = ({ size }: { size: number }) => (
  <BundledImage source={partnerBadge} alt="Partner" style={{ width: size, height: size }} />
);

/** A check mark on a disc that sets it off from the picture below. */
export function VerifiedBadge({ size }: { size: number }) {
  const { background } = usePalette();
  return (
    <View {...spokenAs('img', 'Verified')} style={[styles.disc, { backgroundColor: background }]}>
      <AppIcon name="verified" size={size} />
    </View>
  );
}

/**
 * The padding makes the disc 2 points wider than its icon, 16 for a size of 14, so a verified
 * badge takes a little more room than a partner badge of equal size.
 */
const styles = StyleSheet.create({ disc: { padding: 1, borderRadius: 100 } });
