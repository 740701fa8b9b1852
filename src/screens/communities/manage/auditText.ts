/*
 * Turns a community's audit items into text segments, an icon and a reason for display. A table
 * maps each kind of step to a sentence template, and the values for its braces come from the
 * item's extra data, which is JSON in a string. Parts whose values are missing are dropped, so one
 * template serves both detailed and sparse items. Unknown kinds and unreadable extra data are
 * logged and give empty results or a default icon instead of an exception.
 */
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { type CommunityActivityItemModel, UserBlock } from '@/models';
import { auditLogReasonLabel } from '@/services/communities/reasonLabels';
import type { IconName } from '@/ui/icons/AppIcon';

const logger = new AppLogger('DoCommunityAuditScreen');

/**
 * The sentence for each kind of step. Its first word is strong, a name in braces stands for a value
 * of the step; a part between bars is left out where the step lacks that value.
 */
const sentences: Record<string, [sentence: string, icon: IconName]> = {
  'community/created': ['Created this awesome community', 'communities'],
  'post/feature': ['Featured a post|in the channel {in-channel}', 'star'],
  'post/unfeature': ['Unfeatured a post|in the channel {in-channel}', 'star'],
  'post/move': [
    'Moved a post|from the channel {from-channel}|to the channel {to-channel}',
    'arrow-forward',
  ],
  'post/eject': ['Ejected a post|from the channel {in-channel}', 'eject'],
  'mod/invite': ['Invited a user|with the role {role}', 'friend-requests'],
  'mod/accept': ['Joined this community|with the role {role}', 'user'],
  'mod/remove': ['Removed a moderator|with the role {role}|from this community', 'remove'],
  'block/user': ['Blocked a user from this community', 'lock'],
  'edit/description': ['Edited the description of this community', 'edit'],
  'edit/thumbnail': ['Changed the thumbnail of this community', 'screenshot'],
  'edit/header': ['Changed the header of this community', 'screenshot'],
  'edit/details': ['Edited the details of this community', 'edit'],
  'edit/header/remove': ['removed the header of this community', 'screenshot'],
  'channel/add': ['Added a new channel to this community', 'number-sign'],
  'channel/remove': ['Removed a channel from this community', 'number-sign'],
  'channel/edit': ['Edited a channel in this community', 'number-sign'],
  'channel/rename': ['Renamed a channel|from {old-name}|to {new-name}', 'number-sign'],
  'game/link': ['Linked a game to this community', 'gamepad'],
  'game/unlink': ['Unlinked a game from this community', 'gamepad'],
  'competition/edit/settings': ['Edited a jam in this community', 'jams'],
  'competition/edit/voting': ['Edited voting settings for a jam in this community', 'jams'],
  'competition/voting/set-active': ['{state} voting for a jam in this community', 'jams'],
  'competition/entry/give-award': ['Awarded the {award-name} award to an entry', 'medal'],
  'competition/entry/remove': ['Hid an entry from its jam', 'jams'],
  'competition/entry/unremove': ['Readmitted an entry to its jam', 'jams'],
};

export interface AuditSegment {
  kind: 'strong' | 'normal' | 'italic';
  text: string;
}

/** A step in words; nothing for a kind that the app doesn't know. */
export function auditSegments(item: CommunityActivityItemModel): AuditSegment[] {
  // An item can be of a kind that isn't in the table, so the lookup may come back empty despite
  // its declared type.
  const known = sentences[item.type];
  if (!known) {
    logger.warning("Couldn't get an action title for audit item.", { type: item.type });
    return [];
  }
  const extra = extraOf(item);
  // The order matters: the award name comes before the spread, so that extra data can replace it,
  // while `state` comes after, so that it's always worked out from `is-active`.
  const facts: JsonMap = {
    'award-name': '[Unknown]',
    ...extra,
    state: extra['is-active'] === true ? 'Activated' : 'Deactivated',
  };
  // For 'post/move' with only to-channel "runs", the middle part is dropped because from-channel
  // isn't a string. The capturing group makes the split keep the braces as pieces of their own,
  // which leaves "Moved a post", "to the channel" and "{to-channel}". The last one becomes an
  // italic "runs".
  const words = known[0]
    .split('|')
    .filter((part) => namesIn(part).every((name) => typeof facts[name] === 'string'))
    .flatMap((part) => part.split(/(\{[\w-]+\})/))
    .map((part) => part.trim())
    .filter(Boolean)
    .map((part): AuditSegment => {
      // After the split a piece is either one name in braces or plain text, so looking at the
      // first name is enough.
      const [name] = namesIn(part);
      return name ? { kind: 'italic', text: String(facts[name]) } : { kind: 'normal', text: part };
    });
  return withStrongStart(words);
}

/**
 * Gives the names without their braces. Text without braces yields an empty list, for which
 * `every` above is true, so plain parts are kept.
 */
const namesIn = (part: string) =>
  [...part.matchAll(/\{([\w-]+)\}/g)].map((found) => found[1] ?? '');

/**
 * Splits the first segment at its first space: "Moved a post" becomes a strong "Moved" and a
 * normal "a post". If it's a single word, like the "Activated" that replaces {state}, it turns
 * from italic to strong and no empty segment follows.
 */
function withStrongStart([first, ...rest]: AuditSegment[]): AuditSegment[] {
  if (!first) return [];
  const [verb = '', ...others] = first.text.split(' ');
  const after: AuditSegment[] = others.length ? [{ kind: 'normal', text: others.join(' ') }] : [];
  return [{ kind: 'strong', text: verb }, ...after, ...rest];
}

/**
 * Unlike `auditSegments`, this doesn't log an unknown kind; it just falls back to the 'details'
 * icon.
 */
export const auditIcon = ({ type }: CommunityActivityItemModel): IconName =>
  sentences[type]?.[1] ?? 'details';

/** Why it was done, where somebody said so. */
export function auditReason(item: CommunityActivityItemModel): string {
  // A block carries its own reason, so that one is used when the step acted on a block. Other
  // steps keep it in their extra data, and a reason that isn't a string gives an empty text.
  const subject = item.actionResource.value;
  const { reason } = subject instanceof UserBlock ? subject : extraOf(item);
  return typeof reason === 'string' ? auditLogReasonLabel(reason) : '';
}

/**
 * Callers can read keys from the result without checking it first: empty data, JSON that isn't a
 * map and malformed JSON all give an empty map. Only the malformed kind is logged.
 */
function extraOf({ extraData }: CommunityActivityItemModel): JsonMap {
  if (!extraData) return {};
  try {
    const extra: unknown = JSON.parse(extraData);
    return isMap(extra) ? extra : {};
  } catch (error) {
    logger.severe('Error getting extra data.', error);
    return {};
  }
}
