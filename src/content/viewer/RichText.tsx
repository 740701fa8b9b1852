import { type ReactNode, useContext } from 'react';
import { Platform, Text } from 'react-native';
import { TextGrowth } from '@/ui/text/textGrowth';
import { usePalette } from '@/ui/theme/AppThemeScope';
import type { AnyNode, ContentNode } from '../document/ContentNode';
import type { InlineType } from '../document/nodeKinds';
import { spokenLine } from '../document/plainText';
import { isOneOf } from '../document/vocabulary';
import { drawEach } from './drawEach';
import { InlineEmoji } from './InlineEmoji';
import { MarkedText } from './MarkedText';
import { type RenderScope, textStyleOfLook } from './RenderScope';

interface RichTextProps {
  nodes: readonly AnyNode[];
  scope: RenderScope;
}

/** Letters, emojis and whatever else stands in one line after the other. */
export function RichText({ nodes, scope }: RichTextProps) {
  const palette = usePalette();
  return (
    <Text
      aria-label={hasSilentEmoji(nodes) ? spokenLine(nodes) : undefined}
      maxFontSizeMultiplier={useContext(TextGrowth)}
      numberOfLines={scope.style.maxLines}
      style={textStyleOfLook(scope.look, palette)}
    >
      {drawEach(nodes, (node) => drawInline(node, scope))}
    </Text>
  );
}

/** VoiceOver says only the letters of a text. */
const hasSilentEmoji = (nodes: readonly AnyNode[]) =>
  Platform.OS === 'ios' && nodes.some(({ type }) => type === 'qvEmoji');

type Draw = (node: ContentNode, scope: RenderScope) => ReactNode;

const inlines: Record<InlineType, Draw> = {
  text: (node, scope) =>
    node.marks.length > 0 ? <MarkedText node={node} scope={scope} /> : node.text,
  qvEmoji: (node, scope) => <InlineEmoji node={node} scope={scope} />,
  hardBreak: () => '\n',
};

/** Of a block that has got into a line only the text is drawn. */
const drawInline: Draw = (node, scope) =>
  isOneOf(inlineTypes, node.type)
    ? inlines[node.type](node, scope)
    : drawEach(node.content, (child) => drawInline(child, scope));

const inlineTypes = Object.keys(inlines) as InlineType[];
