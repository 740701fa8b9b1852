import type { ViewStyle } from 'react-native';
import type { Toast } from './ToastStack';

/** Centered on what it comes from. */
export const toastBox = ({ boxSize }: Toast): ViewStyle => ({
  position: 'absolute',
  alignItems: 'center',
  justifyContent: 'center',
  minWidth: boxSize,
  minHeight: boxSize,
});
