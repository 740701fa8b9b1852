import { apiPath, apiRequest } from '@/core/api';
import { ErrorControllerIssue } from '@/core/errors';
import type { Ref } from '@/core/ref';
import { Game } from '@/models';

/** Finds the game of an address. */
export async function loadGameForRoute(id: number | undefined): Promise<Ref<Game>> {
  if (id === undefined) throw ErrorControllerIssue.notFound;
  const payload = await apiRequest(apiPath`/mobile/game/${id}`, {
    data: { _fields: { game: true } },
  });
  const game = Game.registerNullable(payload.game);
  if (!game) throw ErrorControllerIssue.notFound;
  return game;
}
