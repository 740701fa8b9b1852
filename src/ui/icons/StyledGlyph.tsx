import { StyleSheet, Text } from 'react-native';
import { fontNamed } from '@/ui/fonts';
import { trimmed } from '@/ui/theme/typography';
import type { GlyphProps } from './glyphProps';

/** A letter of the icon font, in a box of its size. */
export const StyledGlyph = ({ letter, size, color, style }: GlyphProps) => (
  <Text
    aria-hidden
    allowFontScaling={false}
    selectable={false}
    style={[styles.glyph, { fontSize: size, lineHeight: size, width: size, color }, style]}
  >
    {letter}
  </Text>
);

const styles = StyleSheet.create({
  glyph: { fontFamily: fontNamed('Veskicon'), textAlign: 'center', ...trimmed },
});
