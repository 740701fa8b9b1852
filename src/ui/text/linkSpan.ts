import type { TextProps } from 'react-native';

/** What makes a part of a text a link. */
export const linkSpan = (onPress: () => void): TextProps => ({ role: 'link', onPress });
