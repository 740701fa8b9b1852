import type { ReactNode } from 'react';
import { Platform, View, type ViewStyle } from 'react-native';

interface InlineBoxProps {
  width: number;
  height: number;
  /** Of the text around it. */
  fontSize: number;
  children: ReactNode;
}

/** How far the middle of a line lies above the line that letters stand on, in parts of their size. */
const MIDDLE = 0.329;
/** What a browser takes for the middle: half the height of an x. */
const BROWSER_MIDDLE = 0.242;

/** Something among the letters of a text, in the middle of their line and never raising it. */
export function InlineBox({ width, height, fontSize, children }: InlineBoxProps) {
  const place = Platform.OS === 'web' ? placeInBrowser(fontSize) : placeOnPhone(height, fontSize);
  return <View style={[{ width, height }, place]}>{children}</View>;
}

/** Phones let it stand on the line. */
const placeOnPhone = (height: number, fontSize: number): ViewStyle => ({
  transform: [{ translateY: height / 2 - MIDDLE * fontSize }],
});

const placeInBrowser = (fontSize: number) =>
  ({
    verticalAlign: 'middle',
    marginVertical: -fontSize / 2,
    transform: [{ translateY: (BROWSER_MIDDLE - MIDDLE) * fontSize }],
  }) as ViewStyle;
