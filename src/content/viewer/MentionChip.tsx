import { showUserSheet } from '@/content/user/userSheet';
import { User } from '@/models';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { InlinePicture } from '@/ui/text/InlinePicture';
import { space } from '@/ui/theme/spacing';
import type { RenderScope } from './RenderScope';
import { useHydrated } from './useHydrated';

/** The picture of who is mentioned, after their name. */
export function MentionChip({ username, scope }: { username: string; scope: RenderScope }) {
  const { mentionStyle, baseTextStyle } = scope.style;
  const { model } = useHydrated(scope.hydration, 'username', username, User);
  const user = useReactive(() => model?.value);
  if (!model || !user?.imgAvatar) return null;
  return (
    <InlinePicture
      source={user.imgAvatar}
      alt={`${user.displayName}'s profile`}
      size={((mentionStyle ?? baseTextStyle)?.size ?? 15) + 4}
      fontSize={scope.look.size}
      isRound
      spaceBefore={space.xs}
      onPress={() => void showUserSheet(model)}
    />
  );
}
