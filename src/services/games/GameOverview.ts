import { apiPath, apiRequest } from '@/core/api';
import { ErrorController, showErrorGrowl } from '@/core/errors';
import type { JsonMap } from '@/core/jsonTypes';
import { getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { Game, LinkedAccountModel, User } from '@/models';
import { type GameMedia, registerGameMedia } from '@/models/gameMedia';

export interface GameExtras {
  viewCount: number;
  postCount: number;
  linkedAccounts: readonly Ref<LinkedAccountModel>[];
  /** The followers of the game that the user knows. */
  knownFollowers: readonly Ref<User>[];
  /** How many there are, with those that aren't listed. */
  knownFollowerCount: number;
}

type WantedFields = Record<string, true>;

const EXTRAS: WantedFields = {
  viewCount: true,
  postCount: true,
  linkedAccounts: true,
  knownFollowers: true,
  knownFollowerCount: true,
};

/** All that a game's page shows beside the game: first its media, then whatever can wait for that. */
export class GameOverview {
  /** Null until the site has answered. */
  readonly media = new Ref<readonly GameMedia[] | null>(null);
  readonly extras = new Ref<GameExtras | null>(null);
  /** Why there are no media and no posts yet. */
  readonly errors = new ErrorController(() => this.load());
  /** Why there are no extras yet. */
  readonly extrasErrors = new ErrorController(() => this.loadExtras());
  private loading: Promise<void> | null = null;

  constructor(readonly game: Ref<Game>) {}

  readonly load = (): Promise<void> => {
    this.loading ??= this.read().finally(() => {
      this.loading = null;
    });
    return this.loading;
  };

  private async read(): Promise<void> {
    try {
      const payload = await this.ask({ game: true, mediaItems: true });
      Game.registerNullable(payload.game);
      this.media.set(registerGameMedia(getPayloadList(payload.mediaItems)));
      this.errors.issue.set(null);
    } catch (error) {
      this.errors.setUnlessLoaded(error, this.media.peek() !== null);
      return;
    }
    await this.loadExtras();
  }

  private async loadExtras(): Promise<void> {
    try {
      this.extras.set(parseExtras(await this.ask(EXTRAS)));
      this.extrasErrors.issue.set(null);
    } catch (error) {
      // A retry shows its failure where the button is, so it needs no growl.
      if (!this.extrasErrors.retrying.peek()) showErrorGrowl(error);
      if (!this.extras.peek()) this.extrasErrors.setFromError(error, { alreadyReported: true });
    }
  }

  private ask(_fields: WantedFields): Promise<JsonMap> {
    return apiRequest(apiPath`/mobile/game/${this.game.peek().id}`, { data: { _fields } });
  }
}

function parseExtras(payload: JsonMap): GameExtras {
  const countOf = (key: string) => getIfType(payload[key], payloadTypes.int) ?? 0;
  return {
    viewCount: countOf('viewCount'),
    postCount: countOf('postCount'),
    linkedAccounts: LinkedAccountModel.registerList(payload.linkedAccounts).peek(),
    knownFollowers: User.registerList(payload.knownFollowers).peek(),
    knownFollowerCount: countOf('knownFollowerCount'),
  };
}
