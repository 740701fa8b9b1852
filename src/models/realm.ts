import type { JsonMap } from '@/core/jsonTypes';
import { keepOpenChanges } from '@/core/optimisticChange';
import { flag, int, one, oneOrNull, text, time } from './store/fields';
import { record } from './store/record';

/** A theme that posts and communities from all over the site gather under. */
export class Realm extends record('Realm', {
  name: text,
  path: text,
  addedOn: time,
  cover: oneOrNull('MediaItem'),
  isFollowing: flag,
  followerCount: int,
}) {
  protected override refreshDerived(map: JsonMap): void {
    if ('is_following' in map) keepOpenChanges(this, 'follow');
  }
}

/** The place of one post in one realm. */
export class RealmPost extends record('RealmPost', {
  emberlitPostId: int,
  realm: one('Realm'),
  addedOn: time,
}) {}

/** The place of one community in one realm. */
export class RealmCommunity extends record('RealmCommunity', {
  realmId: int,
  community: oneOrNull('Community'),
  addedOn: time,
}) {}
