import { apiPath, apiRequest } from '@/core/api';
import { compareNames } from '@/core/compareNames';
import type { JsonMap } from '@/core/jsonTypes';
import { PagedList } from '@/core/paging/PagedList';
import { positions } from '@/core/paging/pageStrategies';
import { getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { TrophyGame, type User, UserGameTrophy, UserSiteTrophy } from '@/models';
import { type EarnedTrophy, TrophyType } from '@/models/trophy';

export type TrophyCounts = Record<TrophyType, number>;

const TROPHIES_PER_PAGE = 12;
const TOTALS = { siteTrophyCount: true, gameTrophyCount: true, trophyGames: true };

/** The trophies that a user has earned on the site and in games: all of them, or those of one game. */
export class TrophyCollection {
  readonly counts: Ref<TrophyCounts>;
  readonly games = new Ref<readonly TrophyGame[]>([]);
  readonly siteTrophies = this.listOf(TrophyType.site);
  private readonly gameLists = new Map<number | null, PagedList<EarnedTrophy>>();

  constructor(
    private readonly user: Ref<User>,
    known: TrophyCounts,
  ) {
    this.counts = new Ref(known);
  }

  /** Those of one game, or with null of all. */
  gameTrophies(gameId: number | null): PagedList<EarnedTrophy> {
    const list = this.gameLists.get(gameId) ?? this.listOf(TrophyType.game, gameId);
    this.gameLists.set(gameId, list);
    return list;
  }

  private listOf(type: TrophyType, gameId: number | null = null): PagedList<EarnedTrophy> {
    const key = type === TrophyType.site ? 'siteTrophies' : 'gameTrophies';
    const fetch = async (position: string | null) => {
      const wanted = {
        perPage: TROPHIES_PER_PAGE,
        ...(position !== null && { pos: position }),
        ...(gameId !== null && { gameId }),
      };
      const payload = await apiRequest(apiPath`/mobile/user/@${this.user.peek().username}`, {
        data: { _fields: { [key]: wanted, ...(position === null && TOTALS) } },
      });
      if (position === null) this.takeTotals(payload);
      const received = getPayloadList(payload[key]).length;
      const items: readonly EarnedTrophy[] =
        type === TrophyType.site
          ? UserSiteTrophy.registerList(payload[key]).peek()
          : UserGameTrophy.registerList(payload[key]).peek();
      return { items, received };
    };
    const lastTime = (held: readonly EarnedTrophy[]) =>
      String(held.at(-1)?.peek().loggedOn.getTime());
    return new PagedList(positions(fetch, lastTime, { pageSize: TROPHIES_PER_PAGE }), {
      keyOf: (trophy) => trophy,
    });
  }

  private takeTotals(payload: JsonMap): void {
    const known = this.counts.peek();
    const countOf = (key: string) => getIfType(payload[key], payloadTypes.int);
    this.counts.set({
      site: countOf('siteTrophyCount') ?? known.site,
      game: countOf('gameTrophyCount') ?? known.game,
    });
    this.games.set(readTrophyGames(payload.trophyGames));
  }
}

/** One without an id or a count can't be offered. */
const readTrophyGames = (value: unknown): TrophyGame[] =>
  TrophyGame.registerList(getPayloadList(value))
    .peek()
    .map((game) => game.peek())
    .filter(({ id, count }) => id > 0 && count >= 0)
    .sort((a, b) => compareNames(a.title, b.title));
