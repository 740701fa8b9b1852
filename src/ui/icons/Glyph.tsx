export { StyledGlyph as Glyph } from './StyledGlyph';
