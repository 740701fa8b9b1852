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

/** Filled while the user is online, hollow otherwise. */
export function PresenceDot({ online }: { online: boolean }) {
  const { accent, background, fgQuarter } = usePalette();
  return (
    <View
      {...spokenAs('img', online ? 'Online' : 'Offline')}
      style={[styles.presence, { backgroundColor: background }]}
    >
      <View
        style={[
          styles.dot,
          online
            ? { backgroundColor: accent, borderColor: accent }
            : { backgroundColor: background, borderColor: fgQuarter },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  disc: { padding: 1, borderRadius: 100 },
  presence: {
    width: 14,
    height: 14,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 9, height: 9, borderRadius: 9, borderWidth: 1.5 },
});
