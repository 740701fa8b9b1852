/*
 * Draws a currency's picture and an amount side by side as a small chip, and words the same amount
 * for screen readers. The chip is one accessible element, so its label replaces the separate
 * parts. Both the shown and the spoken amount go through the same count format.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { type Color, contrastingForeground } from '@/core/color';
import { CurrencyType, currencyLabels } from '@/models/currency';
import { type Illustration, illustrations } from '@/ui/assets/illustrations';
import { formatCount } from '@/ui/format/counts';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

/**
 * The Record type makes the compiler ask for a picture whenever a currency type is added.
 */
const pictures: Record<CurrencyType, Illustration> = {
  [CurrencyType.coins]: illustrations.coins,
  [CurrencyType.veskbux]: illustrations.veskbux,
};

export const spokenAmount = (currency: CurrencyType, amount: number): string =>
  `${formatCount(amount)} ${currencyLabels[currency]}`;

interface CurrencyAmountChipProps {
  currency: CurrencyType;
  amount: number;
  backgroundColor?: Color;
  /**
   * It also sets the height limit of the picture, at 1.333 times the font size: the default of 14
   * allows about 18.7.
   */
  fontSize?: number;
  style?: StyleProp<ViewStyle>;
}

/** An amount of coins, with one of them beside it. */
export function CurrencyAmountChip({
  currency,
  amount,
  backgroundColor,
  fontSize = 14,
  style,
}: CurrencyAmountChipProps) {
  const { surface, foreground } = usePalette();
  // A caller's background gets a text colour that contrasts with it; without one, the palette's
  // own surface and foreground are used together.
  const color = backgroundColor ? contrastingForeground(backgroundColor) : foreground;
  return (
    <View
      accessible
      aria-label={spokenAmount(currency, amount)}
      style={[styles.chip, { backgroundColor: backgroundColor ?? surface }, style]}
    >
      <IllustrationImage illustration={pictures[currency]} maxHeight={fontSize * 1.333} />
      <AppText weight={700} size={fontSize} color={color} numberOfLines={2}>
        {formatCount(amount)}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: space.xs,
    paddingHorizontal: space.sm,
    paddingVertical: space.xxs,
    borderRadius: radius.sm,
  },
});
