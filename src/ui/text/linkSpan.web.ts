import type { TextProps } from 'react-native';

/** What makes a part of a text a link, for the keyboard too. */
export const linkSpan = (onPress: () => void): TextProps =>
  ({
    role: 'link',
    tabIndex: 0,
    onPress,
    onKeyDown: ({ key }: KeyboardEvent) => {
      if (key === 'Enter') onPress();
    },
  }) as TextProps;
