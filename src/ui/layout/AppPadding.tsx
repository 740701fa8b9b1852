import { View, type ViewProps } from 'react-native';
import { space } from '@/ui/theme/spacing';

/** The standard distance around things. */
export const AppPaddingAll = ({ style, ...rest }: ViewProps) => (
  <View {...rest} style={[{ padding: space.md }, style]} />
);

export const AppPaddingHorizontal = ({ style, ...rest }: ViewProps) => (
  <View {...rest} style={[{ paddingHorizontal: space.md }, style]} />
);

/** @public */
export const AppPaddingVertical = ({ style, ...rest }: ViewProps) => (
  <View {...rest} style={[{ paddingVertical: space.md }, style]} />
);

/** Things below each other, as far apart as they are from the edge. */
export const PaddedColumn = ({ style, ...rest }: ViewProps) => (
  <AppPaddingAll {...rest} style={[{ gap: space.md }, style]} />
);
