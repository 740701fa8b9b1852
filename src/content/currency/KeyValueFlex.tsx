/*
 * Lays out one chip for each entry of a map, in the map's insertion order, as a row or a column.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { CurrencyType } from '@/models/currency';
import { space } from '@/ui/theme/spacing';
import { CurrencyAmountChip } from './CurrencyAmountChip';

interface KeyValueFlexProps {
  amounts: ReadonlyMap<CurrencyType, number>;
  /**
   * Left out, it reaches the chip as undefined, and the chip's own default applies.
   */
  fontSize?: number;
  isVertical?: boolean;
  /**
   * Comes last in the style array, so it overrides the direction, gap and padding set here.
   */
  style?: StyleProp<ViewStyle>;
}

/** The prices of something, one for each way to pay. */
export const KeyValueFlex = ({
  amounts,
  fontSize,
  isVertical = false,
  style,
}: KeyValueFlexProps) => (
  <View
    style={[
      { flexDirection: isVertical ? 'column' : 'row', gap: space.xs, padding: space.xs },
      { paddingHorizontal: 6 },
      style,
    ]}
  >
    {[...amounts].map(([currency, amount]) => (
      <CurrencyAmountChip key={currency} currency={currency} amount={amount} fontSize={fontSize} />
    ))}
  </View>
);
