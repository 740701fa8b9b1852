import { openUserProfile } from '@/pages/profiles';
import { openSearchPage } from '@/pages/search';
import { openLinkText } from '@/ui/links/openLink';
import { Span } from '@/ui/text/Span';
import type { SpanStyle } from '@/ui/text/spanProps';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { type AppPalette, resolveColor } from '@/ui/theme/palette';
import { fontFamilyOf, slanted } from '@/ui/theme/typography';
import { textAttr } from '../document/attributes';
import type { ContentMark, ContentNode } from '../document/ContentNode';
import type { ContentMarkObjectType } from '../document/vocabulary';
import type { ContentTextStyle, ContentViewerStyle } from './ContentViewerStyle';
import { MentionChip } from './MentionChip';
import type { RenderScope, TextLook } from './RenderScope';

interface Tap {
  style: ContentTextStyle | undefined;
  username?: string;
  run: () => void;
}

type TapMaker = (value: string, style: ContentViewerStyle) => Tap;

/**
 * The links that a text can be, by the attribute that holds their target. The first one that it has
 * counts.
 */
const taps: [mark: ContentMarkObjectType, attribute: string, make: TapMaker][] = [
  ['link', 'href', (href, { linkStyle }) => ({ style: linkStyle, run: () => openLinkText(href) })],
  [
    'mention',
    'username',
    (username, { mentionStyle }) => ({
      style: mentionStyle,
      username,
      run: () => openUserProfile({ username }),
    }),
  ],
  [
    'tag',
    'tag',
    (tag, style) => ({ style: style.mentionStyle, run: () => openSearchPage(`#${tag}`) }),
  ],
];

function tapOf(marks: readonly ContentMark[], style: ContentViewerStyle): Tap | undefined {
  for (const [type, attribute, make] of taps) {
    const mark = marks.find((candidate) => candidate.type === type);
    if (!mark) continue;
    const value = textAttr(mark, attribute);
    return value ? make(value, style) : undefined;
  }
  return undefined;
}

/** A text that looks different from those around it, or leads somewhere. */
export function MarkedText({ node, scope }: { node: ContentNode; scope: RenderScope }) {
  const palette = usePalette();
  const tap = tapOf(node.marks, scope.style);
  const style = {
    ...markStyle(node.marks, scope.look, palette),
    ...(tap && tapStyle(tap, scope.look, palette)),
  };
  return (
    <>
      <Span style={style} onPress={tap?.run}>
        {node.text}
      </Span>
      {tap?.username && <MentionChip username={tap.username} scope={scope} />}
    </>
  );
}

function markStyle(marks: readonly ContentMark[], look: TextLook, palette: AppPalette): SpanStyle {
  const has = (type: ContentMarkObjectType) => marks.some((mark) => mark.type === type);
  const isCode = has('code');
  const isItalic = has('em');
  const family = isCode ? 'Inconsolata' : look.family;
  const hasFont = isCode || isItalic || has('strong');
  return {
    ...(hasFont && {
      fontFamily: fontFamilyOf(family, has('strong') ? 700 : look.weight, isItalic),
    }),
    // This font has no slanted letters of its own.
    ...(isItalic && family === 'Inconsolata' && slanted),
    ...(isCode && { backgroundColor: palette.surface }),
    ...(has('strike') && { textDecorationLine: 'line-through' }),
  };
}

function tapStyle({ style = {} }: Tap, look: TextLook, palette: AppPalette): SpanStyle {
  const { color, weight, size, shadow } = style;
  return {
    color: color ? resolveColor(palette, color) : palette.link,
    ...(weight && { fontFamily: fontFamilyOf(look.family, weight) }),
    ...(size && { fontSize: size }),
    ...shadow,
  };
}
