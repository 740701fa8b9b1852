import { StyleSheet, View } from 'react-native';
import { formatCountCompact } from '@/ui/format/counts';
import type { IconName } from '@/ui/icons/AppIcon';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { AppButton } from './AppButton';

interface CountIconButtonProps {
  /** The name of the action, for screen readers. */
  name: string;
  icon?: IconName;
  count: number;
  onTap?: () => void;
  onLongPress?: () => void;
  primary?: boolean;
  /** Sets the count off, for what the user took part in. */
  highlighted?: boolean;
}

/** An icon with a count beside it, which is hidden while it is zero. */
export const CountIconButton = ({
  name,
  icon = 'heart',
  count,
  onTap,
  onLongPress,
  primary,
  highlighted,
}: CountIconButtonProps) => (
  <View style={styles.row}>
    <AppButton
      icon={icon}
      accessibilityLabel={name}
      primary={primary}
      onPress={onTap}
      onLongPress={onLongPress}
    />
    {count > 0 && (
      <AppText
        variant="labelMedium"
        size={13}
        color={highlighted ? 'accent' : 'fgMuted'}
        style={styles.count}
      >
        {formatCountCompact(count)}
      </AppText>
    )}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  count: { paddingLeft: space.xs, paddingRight: space.sm },
});
