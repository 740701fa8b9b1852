import { useEffect, useState } from 'react';
import { GameThemed } from '@/content/game/GameThemed';
import type { Ref } from '@/core/ref';
import { Game } from '@/models';
import { type GameTarget, gameRoute } from '@/pages/games';
import { useShownArg } from '@/routes/useShownArg';
import { GameOverview } from '@/services/games/GameOverview';
import { loadGameForRoute } from '@/services/games/loadGameForRoute';
import { ModelPageLoader } from '@/ui/states/ModelPageLoader';
import { GameStage } from './GameStage';
import { MatureContentGate } from './MatureContentGate';

export const GameScreen = ({ id, game }: GameTarget) => (
  <ModelPageLoader
    type={Game}
    id={id}
    known={game}
    fetch={() => loadGameForRoute(id)}
    builder={(found) => <GamePage game={found} />}
  />
);

function GamePage({ game }: { game: Ref<Game> }) {
  const [overview] = useState(() => new GameOverview(game));
  // Also behind the gate: the answer may tell that nothing is to be seen behind it.
  useEffect(() => void overview.load(), [overview]);
  useShownArg(gameRoute, 'game', game);
  return (
    <MatureContentGate game={game}>
      <GameThemed game={game}>
        <GameStage overview={overview} />
      </GameThemed>
    </MatureContentGate>
  );
}
