import type { ReactNode } from 'react';
import { View } from 'react-native';

interface DisabledDimProps {
  disabled: boolean;
  children: ReactNode;
}

/** Dims what can't be used at the moment and keeps taps away from it. */
export const DisabledDim = ({ disabled, children }: DisabledDimProps) => (
  <View
    aria-disabled={disabled}
    style={{
      overflow: 'hidden',
      opacity: disabled ? 0.5 : 1,
      pointerEvents: disabled ? 'none' : 'auto',
    }}
  >
    {children}
  </View>
);
