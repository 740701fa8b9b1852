import { Platform, type ViewProps } from 'react-native';

/**
 * Gives a name to what is only drawn. VoiceOver says that of `accessible` views alone, which TalkBack
 * would stop at even inside of a button.
 */
export const spokenAs = (role: 'img' | 'meter' | 'progressbar', name: string): ViewProps => ({
  role,
  'aria-label': name,
  ...(Platform.OS === 'ios' && { accessible: true }),
});
