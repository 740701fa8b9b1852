import { StyleSheet } from 'react-native';
import { ScrollerInPager } from '@/ui/lists/ScrollerInPager';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { type AnyNode, isKnown } from '../../document/ContentNode';
import { codeLook, type RenderScope } from '../RenderScope';
import { RichText } from '../RichText';

interface CodeBlockProps {
  nodes: readonly AnyNode[];
  scope: RenderScope;
}

/** Lines of code stay whole: they scroll sideways where they are too long. */
export function CodeBlock({ nodes, scope }: CodeBlockProps) {
  const { codeGround } = usePalette();
  const within = {
    ...scope,
    look: codeLook(scope.look),
    style: { ...scope.style, maxLines: undefined },
  };
  return (
    <ScrollerInPager
      horizontal
      style={[styles.box, { backgroundColor: codeGround }]}
      contentContainerStyle={styles.content}
    >
      <RichText nodes={nodes.map(withoutTabs)} scope={within} />
    </ScrollerInPager>
  );
}

const withoutTabs = (node: AnyNode): AnyNode =>
  isKnown(node) ? { ...node, text: node.text.replaceAll('\t', '    ') } : node;

const styles = StyleSheet.create({
  box: { borderRadius: radius.md },
  content: { padding: space.sm },
});
