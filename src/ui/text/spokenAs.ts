import { Platform, type ViewProps } from 'react-native';

/**
 * Gives a name to what is only drawn. Phones know no box without a look of its own. VoiceOver says the
 * names of `accessible` views alone, which TalkBack would stop at even inside of a button.
 */
export const spokenAs = (role: 'img' | 'meter' | 'progressbar', name: string): ViewProps => ({
  role,
  'aria-label': name,
  ...(Platform.OS === 'ios' ? { accessible: true } : { collapsable: false }),
});
