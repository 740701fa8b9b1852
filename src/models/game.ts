/*
 * Maps the site's payload for a game onto typed fields: `record` turns the table of readers into
 * the base class, and each reader takes its own value. Related records are named by kind as
 * strings, so this module imports none of their classes. The class adds one step of its own,
 * `refreshDerived`, which looks at the payload to learn whether the follow state came with it.
 */
import type { JsonMap } from '@/core/jsonTypes';
import { keepOpenChanges } from '@/core/optimisticChange';
import { sizedImage } from './imageAddress';
import {
  alsoCalled,
  flag,
  int,
  one,
  oneOrNull,
  text,
  texts,
  time,
  timeOrNull,
} from './store/fields';
import { record } from './store/record';

/** A part of a game's age rating. */
const rated = (part: string) => alsoCalled(int, `dadir_${part}`);

/**
 * `rated('age')` lets `velnaAge` be read from `dadir_age` too. `one` is for a relation that must
 * be there, `oneOrNull` for one that may be missing.
 */
export class Game extends record('Game', {
  title: text,
  slug: text,
  path: text,
  imgThumbnail: sizedImage,
  hasAnimatedThumbnail: flag,
  imgThumbnailWebm: text,
  imgThumbnailMp4: text,
  mediaCount: int,
  followerCount: int,
  commentCount: int,
  ratingsEnabled: flag,
  referralsEnabled: flag,
  modifiedOn: time,
  postedOn: time,
  publishedOn: timeOrNull,
  status: int,
  developmentStatus: int,
  canceled: flag,
  velnaAge: rated('age'),
  canUserRate: flag,
  isFollowing: flag,
  hasAdultContent: flag,
  shouldShowAds: flag,
  likeCount: int,
  sitesEnabled: flag,
  creationTool: text,
  creationToolOther: text,
  creationToolHuman: text,
  webSite: text,
  bundleOnly: flag,
  gaTrackingId: text,
  commentsEnabled: flag,
  avgRating: int,
  ratingCount: int,
  // The developer's answers about the game's content, for its age rating.
  velnaCartoonViolence: rated('cartoon_violence'),
  velnaFantasyViolence: rated('fantasy_violence'),
  velnaRealisticViolence: rated('realistic_violence'),
  velnaBloodshed: rated('bloodshed'),
  velnaSexualViolence: rated('sexual_violence'),
  velnaAlcohol: rated('alcohol'),
  velnaDrugs: rated('drugs'),
  velnaTobacco: rated('tobacco'),
  velnaNudity: rated('nudity'),
  velnaSexualThemes: rated('sexual_themes'),
  velnaLanguage: rated('language'),
  velnaHumor: rated('humor'),
  velnaGambling: rated('gambling'),
  descriptionContent: text,
  adsEnabled: flag,
  hasSales: flag,
  hasActiveBuilds: flag,
  isListable: flag,
  isLocked: flag,
  /** The signed-in user's permissions as a collaborator. */
  perms: texts,
  developer: one('User'),
  theme: oneOrNull('Theme'),
  thumbnailMediaItem: oneOrNull('MediaItem'),
  headerMediaItem: oneOrNull('MediaItem'),
  community: oneOrNull('Community'),
}) {
  protected override refreshDerived(map: JsonMap): void {
    // Tests for the key and not for its value, so an `is_following` of false counts as well. A
    // payload without the key says nothing about following and skips the call.
    if ('is_following' in map) keepOpenChanges(this, 'follow');
  }
}
