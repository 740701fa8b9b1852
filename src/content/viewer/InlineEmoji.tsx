import { Emoji } from '@/models';
import { type BuiltInEmoji, builtInEmojis } from '@/ui/assets/emojis';
import { EmojiImage } from '@/ui/image/EmojiImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { InlineBox } from '@/ui/text/InlineBox';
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
  if (id < 1) return <EmojiPicture emoji={builtInOf(name)} look={scope.look} />;
  return <SiteEmoji id={id} name={name} scope={scope} />;
}

function SiteEmoji({ id, name, scope }: { id: number; name: string; scope: RenderScope }) {
  const { model, isMissing, hasFailed } = useHydrated(
    scope.hydration,
    'emoji-id',
    String(id),
    Emoji,
  );
  const emoji = useReactive(() => model?.value);
  const isOnItsWay = isMissing && !hasFailed && name === '';
  return <EmojiPicture emoji={emoji ?? (isOnItsWay ? null : builtInOf(name))} look={scope.look} />;
}

function EmojiPicture({ emoji, look }: { emoji: BuiltInEmoji | Emoji | null; look: TextLook }) {
  const { size, lineHeight } = look;
  return (
    <InlineBox width={lineHeight} height={lineHeight} fontSize={size}>
      <EmojiImage emoji={emoji} fontSize={size} lineHeight={lineHeight / size} />
    </InlineBox>
  );
}

const builtInOf = (name: string): BuiltInEmoji =>
  Object.hasOwn(builtInEmojis, name) ? (name as BuiltInEmoji) : 'huh';
