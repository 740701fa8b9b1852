import { useState } from 'react';
import { GameThemed } from '@/content/game/GameThemed';
import { PagedUserList } from '@/content/user/PagedUserList';
import type { Ref } from '@/core/ref';
import { Game } from '@/models';
import type { GameTarget } from '@/pages/games';
import { followersOfGame } from '@/services/games/followersOfGame';
import { loadGameForRoute } from '@/services/games/loadGameForRoute';
import { PageFrame } from '@/ui/layout/PageFrame';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { ModelPageLoader } from '@/ui/states/ModelPageLoader';

export const GameFollowersScreen = ({ id, game }: GameTarget) => (
  <ModelPageLoader
    type={Game}
    id={id}
    known={game}
    fetch={() => loadGameForRoute(id)}
    builder={(found) => <GameFollowers game={found} />}
  />
);

function GameFollowers({ game }: { game: Ref<Game> }) {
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
