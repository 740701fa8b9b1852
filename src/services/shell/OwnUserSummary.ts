/*
 * Fetches the games and both trophy counts in one request and puts each into its own ref, where
 * they start out as empty and zero. The user in the answer is only registered with the models, not
 * kept here.
 */
import { apiPath, apiRequest } from '@/core/api';
import { getIfType, payloadTypes } from '@/core/payload';
import { intRef, Ref } from '@/core/ref';
import { Game, User } from '@/models';

const FIELDS = {
  user: true,
  gamesTeaser: true,
  siteTrophyCount: true,
  gameTrophyCount: true,
};

/** All that the user's own menu shows beside the user. */
export class OwnUserSummary {
  readonly games = new Ref<Ref<Game>[]>([]);
  readonly siteTrophyCount = intRef(0);
  readonly gameTrophyCount = intRef(0);
  readonly loaded = new Ref(false);

  async load(userId: number): Promise<void> {
    try {
      const payload = await apiRequest(apiPath`/mobile/user/${userId}`, {
        data: { _fields: FIELDS },
      });
      User.registerNullable(payload.user);
      this.games.set(Game.registerList(payload.gamesTeaser).peek());
      // A count that is missing or isn't an integer becomes 0.
      this.siteTrophyCount.set(getIfType(payload.siteTrophyCount, payloadTypes.int) ?? 0);
      this.gameTrophyCount.set(getIfType(payload.gameTrophyCount, payloadTypes.int) ?? 0);
    } finally {
      // Also set after a failure, so it tells that a load has ended, not that it worked.
      this.loaded.set(true);
    }
  }
}
