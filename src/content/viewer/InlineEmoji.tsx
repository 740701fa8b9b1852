import { StyleSheet, View } from 'react-native';
import { Emoji } from '@/models';
import { builtInEmojis } from '@/ui/assets/emojis';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { InlinePicture } from '@/ui/text/InlinePicture';
import { intAttr, textAttr } from '../document/attributes';
import type { ContentNode } from '../document/ContentNode';
import type { RenderScope, TextLook } from './RenderScope';
import { useHydrated } from './useHydrated';

interface InlineEmojiProps {
  node: ContentNode;
  scope: RenderScope;
}

/** One of the app's own emojis by its name, or one of the site's by its id. */
export function InlineEmoji({ node, scope }: InlineEmojiProps) {
  const id = intAttr(node, 'id') ?? 0;
  const name = textAttr(node, 'type') ?? '';
  if (id < 1) return <BuiltIn name={name} look={scope.look} />;
  return <SiteEmoji id={id} name={name} scope={scope} />;
}

/** While the site's emoji is on its way, and where there is none, the app's own stands in. */
function SiteEmoji({ id, name, scope }: { id: number; name: string; scope: RenderScope }) {
  const { model, isMissing, hasFailed } = useHydrated(
    scope.hydration,
    'emoji-id',
    String(id),
    Emoji,
  );
  const emoji = useReactive(() => model?.value);
  if (emoji?.imgUrl) {
    return <Picture source={emoji.imgUrl} alt={emoji.shortName} look={scope.look} />;
  }
  if (isMissing && !hasFailed && name === '') return <Waiting />;
  return <BuiltIn name={name} look={scope.look} />;
}

const Waiting = () => (
  <View style={styles.waiting}>
    <CircleProgress size={14} />
  </View>
);

function BuiltIn({ name, look }: { name: string; look: TextLook }) {
  const known = Object.hasOwn(builtInEmojis, name) ? (name as keyof typeof builtInEmojis) : 'huh';
  return <Picture source={builtInEmojis[known]} alt={known} look={look} />;
}

type PictureProps = Pick<Parameters<typeof InlinePicture>[0], 'source' | 'alt'> & {
  look: TextLook;
};

const Picture = ({ look, ...picture }: PictureProps) => (
  <InlinePicture {...picture} size={look.lineHeight} fontSize={look.size} />
);

const styles = StyleSheet.create({
  // Lower than a line, which would grow for it otherwise.
  waiting: { width: 25, height: 14, alignItems: 'center', justifyContent: 'center' },
});
