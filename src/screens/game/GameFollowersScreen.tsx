import { useState } from 'react';
import { GameThemed } from '@/content/game/GameThemed';
import { PagedUserList } from '@/content/user/PagedUserList';
import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import { followersOfGame } from '@/services/games/followersOfGame';
import { PageFrame } from '@/ui/layout/PageFrame';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';

export function GameFollowersScreen({ game }: { game: Ref<Game> }) {
  const [list] = useState(() => followersOfGame(game));
  return (
    <GameThemed game={game}>
      <PageFrame title="Followers">
        <PagedUserList
          list={list}
          showFollow
          empty={<NoCommentsEmptyState message="Nobody follows this game yet." />}
        />
      </PageFrame>
    </GameThemed>
  );
}
