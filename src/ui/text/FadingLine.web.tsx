import { StyleSheet, type TextStyle } from 'react-native';
import { AppText } from './AppText';
import { type FadingLineProps, LINE_FADE } from './fadingLineProps';

/** One line that fades out at its end where it is too long. */
export const FadingLine = ({ text, style, ...look }: FadingLineProps) => (
  <AppText {...look} numberOfLines={1} style={[style, styles.line]}>
    {text}
  </AppText>
);

/** What doesn't fit reaches into the padding, and only there it fades. */
const styles = StyleSheet.create({
  line: {
    textOverflow: 'clip',
    paddingRight: LINE_FADE,
    maskImage: `linear-gradient(to right, black calc(100% - ${LINE_FADE}px), transparent)`,
  } as TextStyle,
});
