import { type KeyDownEvent, Platform, type Role } from 'react-native';

/** The keys that press a view of that role, beyond those that React Native Web knows. */
const keys: Partial<Record<Role, string>> = {
  switch: ' ',
  checkbox: ' ',
  radio: ' ',
  tab: ' ',
  link: 'Enter',
};

/** In browsers, lets the key press that people expect of the role. Phones do so by themselves. */
export function pressKeys(role: Role | undefined, onPress: (() => void) | undefined) {
  const key = Platform.OS === 'web' && role && keys[role];
  if (!key || !onPress) return undefined;
  return {
    onKeyDown(event: KeyDownEvent & { nativeEvent: { repeat?: boolean } }) {
      if (event.nativeEvent.key !== key || event.target !== event.currentTarget) return;
      // Space would scroll the page, and whatever lies around it would be pressed too.
      event.preventDefault();
      event.stopPropagation();
      if (!event.nativeEvent.repeat) onPress();
    },
  };
}
