import { apiPath, apiRequest } from '@/core/api';
import { ErrorController, showErrorGrowl } from '@/core/errors';
import type { JsonMap } from '@/core/jsonTypes';
import { getIfType, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { Community, Game, LinkedAccountModel, type User, YoutubeChannel } from '@/models';
import { fetchUserCommunities } from '@/services/communities/userCommunities';
import { askForFriendship } from '@/services/friends/friendshipWith';
import { registerFetchedUser } from './fetchUser';
import {
  type OwnSupport,
  parseOwnSupport,
  parseTopSupporters,
  type TopSupporter,
} from './supporters';

export interface ProfileDetails {
  siteTrophyCount: number;
  gameTrophyCount: number;
  games: readonly Ref<Game>[];
  youtubeChannels: readonly Ref<YoutubeChannel>[];
  linkedAccounts: readonly Ref<LinkedAccountModel>[];
  topSupporters: readonly TopSupporter[];
  ownSupport: OwnSupport;
  hasSales: boolean;
}

const FIELDS = {
  user: true,
  userFriendship: true,
  dogtags: true,
  gameCount: true,
  gamesTeaser: true,
  communityCount: true,
  communities: true,
  youtubeChannels: true,
  linkedAccounts: true,
  siteTrophyCount: true,
  gameTrophyCount: true,
  topSupporters: true,
  ownSupport: true,
  hasSales: true,
};

/** All that a profile shows beside the user. Their page and those it opens share it. */
export class ProfileSummary {
  /** Null until the site has answered. */
  readonly details = new Ref<ProfileDetails | null>(null);
  readonly communities = new Ref<readonly Ref<Community>[]>([]);
  /** Whether `communities` holds only some of them; all come once they were asked for. */
  readonly communitiesAre = new Ref<'some' | 'loading' | 'failed' | 'all'>('some');
  /** Why there is nothing to show yet. */
  readonly errors = new ErrorController(() => this.load());
  private loading: Promise<void> | null = null;

  constructor(readonly user: Ref<User>) {}

  readonly load = (): Promise<void> => {
    this.loading ??= this.read().finally(() => {
      this.loading = null;
    });
    return this.loading;
  };

  /** Loads all communities. If that fails, those already known stay, and it can be tried again. */
  readonly loadAllCommunities = async (): Promise<void> => {
    if (this.communitiesAre.peek() === 'loading') return;
    this.communitiesAre.set('loading');
    try {
      this.communities.set(await fetchUserCommunities(this.user.peek().username));
      this.communitiesAre.set('all');
    } catch (error) {
      this.communitiesAre.set('failed');
      showErrorGrowl(error);
    }
  };

  private async read(): Promise<void> {
    const communities = this.communitiesAre.peek() !== 'all';
    try {
      const takeFriendship = askForFriendship(this.user);
      const payload = await apiRequest(apiPath`/mobile/user/${this.user.peek().id}`, {
        data: { _fields: { ...FIELDS, communities } },
      });
      registerFetchedUser(payload);
      takeFriendship(payload);
      this.takeIn(payload);
      this.errors.issue.set(null);
    } catch (error) {
      this.errors.setUnlessLoaded(error, this.details.peek() !== null);
    }
  }

  private takeIn(payload: JsonMap): void {
    const countOf = (key: string) => getIfType(payload[key], payloadTypes.int) ?? 0;
    // All communities may have been loaded while this answer was on its way.
    if (this.communitiesAre.peek() !== 'all') {
      this.communities.set(Community.registerList(payload.communities).peek());
    }
    this.details.set({
      siteTrophyCount: countOf('siteTrophyCount'),
      gameTrophyCount: countOf('gameTrophyCount'),
      games: Game.registerList(payload.gamesTeaser).peek(),
      youtubeChannels: YoutubeChannel.registerList(payload.youtubeChannels).peek(),
      linkedAccounts: LinkedAccountModel.registerList(payload.linkedAccounts).peek(),
      topSupporters: parseTopSupporters(payload.topSupporters),
      ownSupport: parseOwnSupport(payload.ownSupport),
      hasSales: payload.hasSales === true,
    });
  }
}
