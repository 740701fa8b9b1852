import { useId } from 'react';
import { Platform } from 'react-native';

/** Lets screen readers say what explains a control after its name; `text` goes to where it stands. */
export function useSpokenHint(hint: string | undefined): { control?: object; text?: object } {
  const id = useId();
  if (!hint) return {};
  return Platform.OS === 'web'
    ? { control: { 'aria-describedby': id }, text: { id } }
    : { control: { accessibilityHint: hint } };
}
