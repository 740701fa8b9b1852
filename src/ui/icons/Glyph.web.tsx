import { fontNamed } from '@/ui/fonts';
import { cssClasses } from '@/ui/theme/cssClasses';
import type { GlyphProps } from './glyphProps';
import { StyledGlyph } from './StyledGlyph';

/** The bare element, unless it wants a style of its own: hardly a row is without an icon. */
export const Glyph = ({ style, ...props }: GlyphProps) => {
  if (style) return <StyledGlyph {...props} style={style} />;
  const { letter, size, color } = props;
  return (
    <span
      aria-hidden
      className={classes.glyph}
      style={{ fontSize: size, lineHeight: `${size}px`, width: size, color }}
    >
      {letter}
    </span>
  );
};

const classes = cssClasses({
  glyph: {
    position: 'relative',
    fontFamily: fontNamed('Veskicon'),
    textAlign: 'center',
    whiteSpace: 'pre-wrap',
    userSelect: 'none',
  },
});
