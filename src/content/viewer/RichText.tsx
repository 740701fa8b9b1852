import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { usePalette } from '@/ui/theme/AppThemeScope';
import type { AnyNode, ContentNode } from '../document/ContentNode';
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
    <Text numberOfLines={scope.style.maxLines} style={textStyleOfLook(scope.look, palette)}>
      {drawEach(nodes, (node) => drawInline(node, scope))}
    </Text>
  );
}

function drawInline(node: ContentNode, scope: RenderScope): ReactNode {
  switch (node.type) {
    case 'text':
      return node.marks.length > 0 ? <MarkedText node={node} scope={scope} /> : node.text;
    case 'qvEmoji':
      return <InlineEmoji node={node} scope={scope} />;
    case 'hardBreak':
      return '\n';
    default:
      return `[Not Implemented: ${node.type}]`;
  }
}
