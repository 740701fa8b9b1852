import type { Ref } from '@/core/ref';
import {
  alsoCalled,
  flag,
  int,
  named,
  oneOrNull,
  plainField,
  text,
  time,
  timeOrNull,
} from './store/fields';
import { localRecord } from './store/localRecord';
import { record } from './store/record';

export enum TrophyType {
  game = 'game',
  site = 'site',
}

const trophyFields = {
  description: text,
  difficulty: int,
  experience: int,
  hasPerms: flag,
  hasThumbnail: flag,
  imgThumbnail: text,
  isAchieved: flag,
  isOwner: flag,
  secret: flag,
  title: text,
  visible: flag,
};

export class GameTrophy extends record('GameTrophy', { gameId: int, sort: int, ...trophyFields }) {
  readonly type = TrophyType.game;
}

export class SiteTrophy extends record('SiteTrophy', {
  artist: oneOrNull('User'),
  ...trophyFields,
}) {
  readonly type = TrophyType.site;
}

/** Who achieved a trophy, and when. */
const achievementFields = {
  userId: int,
  user: oneOrNull('User'),
  loggedOn: time,
  /** When they saw it; null while it is news to them. */
  viewedOn: timeOrNull,
};

export class UserGameTrophy extends record('UserGameTrophy', {
  gameId: int,
  gameTrophyId: int,
  gameTrophy: oneOrNull('GameTrophy'),
  game: oneOrNull('Game'),
  ...achievementFields,
}) {
  readonly type = TrophyType.game;
}

export class UserSiteTrophy extends record('UserSiteTrophy', {
  siteTrophyId: int,
  siteTrophy: oneOrNull('SiteTrophy'),
  ...achievementFields,
}) {
  readonly type = TrophyType.site;
}

export type EarnedTrophy = Ref<UserGameTrophy> | Ref<UserSiteTrophy>;

/** A game that somebody earned trophies in, and how many. */
export class TrophyGame extends localRecord('TrophyGame', {
  title: text,
  /** Below 0 where the site doesn't say. */
  count: alsoCalled(
    named('trophyCount', plainField<number>(Number.isInteger, -1)),
    'trophy_count',
    'count',
  ),
}) {}
