/*
 * Draws a follow button from the game's ref, so that a change of isFollowing made elsewhere
 * redraws it too.
 */
import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import { setGameFollowed } from '@/services/follows/follows';
import { ToggleButton } from '@/ui/button/ToggleButton';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

interface GameFollowButtonProps {
  game: Ref<Game>;
  block?: boolean;
  disabled?: boolean;
}

/** Followers of a game see its new posts. */
export function GameFollowButton({ game, ...look }: GameFollowButtonProps) {
  const { isFollowing, title } = useReactive(() => {
    const { isFollowing, title } = game.value;
    return { isFollowing, title };
  });
  // The toggle asks for the opposite of the state shown. The spoken label adds the title, since
  // several buttons that just say Follow would sound alike.
  return (
    <ToggleButton
      {...look}
      isOn={isFollowing}
      toggle={() => setGameFollowed(game, !isFollowing)}
      label={isFollowing ? 'Following' : 'Follow'}
      accessibilityLabel={`${isFollowing ? 'Following, unfollow' : 'Follow'} ${title}`}
    />
  );
}
