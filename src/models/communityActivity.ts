/*
 * Reads audit log entries and names the thing that each step was done to. The step's type decides,
 * through one table, which kind of record the entry's resource is read as, and that table is also
 * the list of supported types. Lists pass a filter that drops and logs unsupported entries before
 * they are registered. The subtitle is then chosen by the class of the resource that was read.
 */
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import type { Ref } from '@/core/ref';
import { CommunityChannel } from './communityChannel';
import { Game } from './game';
import { EmberlitPost } from './post';
import { oneLinePreview } from './postPreview';
import { type Kind, oneOfKind, oneOrNull, resetWhenAbsent, text, time } from './store/fields';
import { record } from './store/record';
import { User } from './user';
import { UserBlock } from './userRelations';

const logger = new AppLogger('CommunityActivityItem');

/** The steps that the app can tell of, with the kind of thing that each was done to. */
const actionKinds = {
  'community/created': null,
  'post/feature': 'EmberlitPost',
  'post/unfeature': 'EmberlitPost',
  'post/move': 'EmberlitPost',
  'post/eject': 'EmberlitPost',
  'mod/invite': 'User',
  'mod/accept': 'User',
  'mod/remove': 'User',
  'block/user': 'UserBlock',
  'edit/description': null,
  'edit/thumbnail': null,
  'edit/header': null,
  'edit/details': null,
  'edit/header/remove': null,
  'channel/add': 'CommunityChannel',
  'channel/remove': null,
  'channel/edit': 'CommunityChannel',
  'channel/rename': 'CommunityChannel',
  'game/link': 'Game',
  'game/unlink': 'Game',
  'competition/edit/settings': null,
  'competition/edit/voting': null,
  'competition/voting/set-active': null,
  'competition/entry/remove': null,
  'competition/entry/unremove': null,
  'competition/entry/give-award': null,
} as const satisfies Record<string, Kind | null>;

type ActivityType = keyof typeof actionKinds;

/**
 * Object.hasOwn keeps out names that objects inherit, so a type such as "toString" is not taken
 * for a step.
 */
const isActivityType = (type: unknown): type is ActivityType =>
  typeof type === 'string' && Object.hasOwn(actionKinds, type);

/** One line of a community's audit log. */
export class CommunityActivityItemModel extends record(
  { kind: 'CommunityActivityItemModel', typeName: 'CommunityActivityItem' },
  {
    type: text,
    /** More about the step, as JSON text. */
    extraData: text,
    addedOn: time,
    user: oneOrNull('User'),
    actionResource: resetWhenAbsent(
      oneOfKind((map: JsonMap, item) => {
        // A later payload may leave the type out, and then the type already held decides. A null
        // kind, as for "channel/remove", means that no resource is read even if the payload has
        // one.
        const type = map.type ?? (item as { type?: string } | null)?.type;
        return isActivityType(type) ? actionKinds[type] : null;
      }),
    ),
  },
) {
  static registerSupportedList(list: readonly unknown[]): Ref<Ref<CommunityActivityItemModel>[]> {
    return CommunityActivityItemModel.registerList(list.filter(isSupportedActivityItem));
  }
}

/** Names what the step was done to; empty where that is not shown. */
export function activityItemActionSubtitle(item: CommunityActivityItemModel): string {
  const subject = item.actionResource.value;
  if (subject instanceof User) return `@${subject.username}`;
  // A block is named by the user it keeps out, in the same form as a plain user.
  if (subject instanceof UserBlock) return `@${subject.user.value.username}`;
  if (subject instanceof EmberlitPost) return oneLinePreview(subject);
  if (subject instanceof CommunityChannel) return subject.shownName;
  return subject instanceof Game ? subject.title : '';
}

function isSupportedActivityItem(value: unknown): value is JsonMap {
  const type = isMap(value) ? value.type : null;
  // An entry that is no map, or has no type, counts as unsupported and is logged with a null type.
  if (isActivityType(type)) return true;
  logger.warning('Encountered unsupported type.', { type: type ?? null });
  return false;
}
