import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import {
  alsoCalled,
  flag,
  int,
  oneOrNull,
  readLate,
  text,
  textOrNull,
  time,
  timeOrNull,
} from './store/fields';
import { record } from './store/record';

const logger = new AppLogger('CommunityChannelModel');

/** Who may do what in a channel. */
export class ChannelPermissions {
  constructor(
    readonly all: boolean,
    readonly none: boolean,
    readonly grants: Readonly<JsonMap> = {},
  ) {}

  static noneRef(): Ref<ChannelPermissions> {
    return new Ref(new ChannelPermissions(false, true));
  }

  allows(permission: string): boolean {
    return !this.none && (this.all || this.grants[permission] === true);
  }
}

/** The site writes permissions as a map, as the JSON text of one, or as a plain yes or no. */
export function parseChannelPermissions(value: unknown): Ref<ChannelPermissions> {
  if (value === true) return new Ref(new ChannelPermissions(true, false));
  try {
    const grants: unknown = typeof value === 'string' && value !== '' ? JSON.parse(value) : value;
    if (isMap(grants)) return new Ref(new ChannelPermissions(false, false, grants));
    if (grants !== value) throw new TypeError('The permissions are no map.');
  } catch (error) {
    logger.severe('Error getting channel permissions.', error);
  }
  return ChannelPermissions.noneRef();
}

const channelPermissions = readLate<Ref<ChannelPermissions>>({
  accepts: () => true,
  read: parseChannelPermissions,
  empty: ChannelPermissions.noneRef,
});

/** Where the posts of a community are filed. */
export class CommunityChannel extends record('CommunityChannel', {
  communityId: int,
  title: text,
  sort: int,
  addedOn: time,
  background: oneOrNull('MediaItem'),
  perms: channelPermissions,
  /** "competition" for a game jam. */
  type: text,
  /** "published" or "draft". */
  visibility: text,
  displayTitle: textOrNull,
  descriptionContent: textOrNull,
  isArchived: flag,
  /** Who may post there; null where the site doesn't say. */
  permissionPosting: alsoCalled(textOrNull, 'permissionPosting'),
  competition: oneOrNull('CommunityCompetition'),
}) {
  /** The name that people see. The title is also part of the channel's address. */
  get shownName(): string {
    return this.displayTitle || this.title;
  }
}

export class CommunityCompetition extends record('CommunityCompetition', {
  addedOn: time,
  timezone: text,
  startsOn: time,
  endsOn: time,
  isVotingEnabled: flag,
  votingEndsOn: timeOrNull,
  hasCommunityVoting: flag,
  votingType: text,
  votingUserRestriction: text,
  hasAwards: flag,
  areResultsCalculated: flag,
  entryCount: int,
  header: oneOrNull('MediaItem'),
}) {}
