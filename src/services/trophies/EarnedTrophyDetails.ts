/*
 * Shows a trophy at once if it was handed over or is already registered, and asks the site for it
 * and its other owners. `load` passes the answer to `takeIn`, which fills `trophy` and `company`;
 * an error in either goes to `errors`, whose callback is `load` again.
 */
import { apiPath, apiRequest } from '@/core/api';
import { ErrorController, ErrorControllerIssue } from '@/core/errors';
import type { JsonMap } from '@/core/jsonTypes';
import { getIfType, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { findRef, User, UserGameTrophy, UserSiteTrophy } from '@/models';
import type { EarnedTrophy } from '@/models/trophy';

interface TrophyCompany {
  /** In percent of the game's players; 0 where nobody counts. */
  achievedPercentage: number;
  knownUsers: readonly Ref<User>[];
}

interface WantedTrophy {
  id: number;
  isGameTrophy: boolean;
  trophy?: EarnedTrophy;
}

/** A trophy that somebody earned, and who else has it. */
export class EarnedTrophyDetails {
  /** Null while only its id is known. */
  readonly trophy: Ref<EarnedTrophy | null>;
  /** Null until the site has answered. */
  readonly company = new Ref<TrophyCompany | null>(null);
  readonly errors = new ErrorController(() => this.load());

  constructor(private readonly wanted: WantedTrophy) {
    const { id, isGameTrophy, trophy } = wanted;
    // The two kinds are looked up in models of their own, so the id needs its kind beside it.
    const known = isGameTrophy ? findRef(UserGameTrophy, id) : findRef(UserSiteTrophy, id);
    this.trophy = new Ref<EarnedTrophy | null>(trophy ?? known);
  }

  async load(): Promise<void> {
    const { id, isGameTrophy } = this.wanted;
    const kind = isGameTrophy ? 'game' : 'site';
    // The percentage is asked for with game trophies only; for site trophies it ends up as 0.
    const _fields = {
      trophy: true,
      knownUsers: true,
      ...(isGameTrophy && { achievedPercentage: true }),
    };
    try {
      this.takeIn(
        await apiRequest(apiPath`/mobile/user-trophy/${kind}/${id}`, { data: { _fields } }),
      );
    } catch (error) {
      this.errors.setFromError(error);
    }
  }

  private takeIn({ trophy, knownUsers, achievedPercentage }: JsonMap): void {
    const told = this.wanted.isGameTrophy
      ? UserGameTrophy.registerNullable(trophy)
      : UserSiteTrophy.registerNullable(trophy);
    // An answer without a trophy keeps the one already shown. With neither, this throws before
    // anything is set, and `load` catches it.
    const shown = told ?? this.trophy.peek();
    if (!shown) throw ErrorControllerIssue.notFound;
    this.trophy.set(shown);
    this.company.set({
      achievedPercentage: getIfType(achievedPercentage, payloadTypes.number) ?? 0,
      knownUsers: User.registerList(knownUsers).peek(),
    });
  }
}
