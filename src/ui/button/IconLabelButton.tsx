import { StyleSheet, View } from 'react-native';
import type { Color } from '@/core/color';
import { webAddress } from '@/core/webAddress';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { openExternalLink } from '@/ui/links/openExternalLink';
import { AppText } from '@/ui/text/AppText';
import type { PaletteColor } from '@/ui/theme/palette';
import { space } from '@/ui/theme/spacing';
import { AppButton } from './AppButton';

interface IconLabelButtonProps {
  icon: IconName;
  label: string;
  /** The address that a user entered as their website. */
  link?: string | null;
  color?: PaletteColor | Color;
}

/** Leads to a website; without one that can be opened it is only a label. */
export function IconLabelButton({ icon, label, link, color = 'foreground' }: IconLabelButtonProps) {
  const address = webAddress(link);
  if (address) {
    return (
      <AppButton
        variant="outline"
        block
        icon={icon}
        label={label}
        capitalize={false}
        onPress={() => void openExternalLink(address)}
        style={styles.button}
      />
    );
  }
  return (
    <View style={styles.label}>
      <AppIcon name={icon} size={18} color={color} />
      <AppText variant="titleSmall" color={color}>
        {label}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  // Rows that wrap give each one all the width it wants.
  button: { maxWidth: '100%' },
  label: { flexDirection: 'row', alignItems: 'center', gap: space.sm, minHeight: 36 },
});
