import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { keepOpenChanges } from '@/core/optimisticChange';
import { getIfType, getPayloadMap, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { collaborationKind } from '../collaborator';
import {
  flagOrTrue,
  int,
  intOrNull,
  type Kind,
  named,
  oneOfKind,
  resetWhenAbsent,
  text,
  textOrNull,
  time,
  timeOrNull,
} from '../store/fields';
import { findMember, memberOf } from '../store/memberOf';
import { registerModelNullable } from '../store/modelService';
import { record } from '../store/record';
import type { RecordClass, StoreModel } from '../store/storeModel';
import { NotificationModelType } from './notificationType';
import {
  type NotificationPreview,
  type NotificationTypeInfo,
  notificationTypes,
} from './notificationTypes';
import type { SentencePart } from './sentence';
import type { NotificationTarget } from './target';

const logger = new AppLogger('NotificationResourceData');

const fromKinds = new Map<string, Kind>([
  ['User', 'User'],
  ['Community', 'Community'],
  ['Emberlit_Post', 'EmberlitPost'],
]);

const toKinds = new Map<string, Kind>([
  ...fromKinds,
  ['Game', 'Game'],
  ['Sellable', 'SellableModel'],
  ['Comment', 'Comment'],
]);

type Naming = 'fromResource' | 'fromResourceId' | 'toResource' | 'typeKey';

/**
 * A text of the payload. Payloads may leave it out, and then the one that the record has still
 * holds.
 */
const told = (value: unknown, held: StoreModel | null, name: Naming): string =>
  String(value ?? (held as Partial<Record<Naming, unknown>> | null)?.[name]);

const fromModel = resetWhenAbsent(
  named(
    'from_resource_model',
    oneOfKind((map, held) => {
      const hasId = told(map.from_resource_id, held, 'fromResourceId') !== 'null';
      return hasId ? fromKinds.get(told(map.from_resource, held, 'fromResource')) : null;
    }),
  ),
);

const toModel = resetWhenAbsent(
  named(
    'to_resource_model',
    oneOfKind((map, held) => toKinds.get(told(map.to_resource, held, 'toResource'))),
  ),
);

const actionModel = resetWhenAbsent(
  named(
    'action_resource_model',
    oneOfKind((map, held) => {
      const type = findMember(NotificationModelType, told(map.type, held, 'typeKey'));
      const { action } = notificationTypes[type ?? NotificationModelType.unknown];
      const isShown =
        action !== 'Collaborator' || collaborationKind(getPayloadMap(map.action_resource_model));
      return isShown ? action : null;
    }),
  ),
);

const eventFields = {
  type: memberOf(NotificationModelType, NotificationModelType.unknown),
  /** The type as the site wrote it. */
  typeKey: named('type', text),
  addedOn: time,
  fromResource: text,
  fromResourceId: intOrNull,
  actionResource: text,
  actionResourceId: int,
  toResource: textOrNull,
  toResourceId: intOrNull,
  /**
   * The thing that was acted on, and the one that the action made. They always follow the latest
   * payload.
   */
  toModel,
  actionModel,
};

/** Drops what this version of the app can't show. */
function isSupportedNotificationPayload(map: unknown): map is JsonMap {
  const { type, to_resource } = isMap(map) ? map : {};
  const known = findMember(NotificationModelType, getIfType(type, payloadTypes.text));
  const hasKnownTarget = to_resource == null || toKinds.has(String(to_resource));
  if (known && known !== NotificationModelType.unknown && hasKnownTarget) return true;
  logger.warning('Encountered unsupported [type] or [to_resource].', { type, to_resource });
  return false;
}

function registerSupported<T extends StoreModel>(
  this: RecordClass<T>,
  value: unknown,
): Ref<T> | null {
  return isSupportedNotificationPayload(value) ? registerModelNullable(this, value) : null;
}

/** Something happened to the user, or to what they follow. */
export class NotificationModel extends record(
  { kind: 'NotificationModel', typeName: 'Notification' },
  {
    userId: int,
    ...eventFields,
    viewedOn: timeOrNull,
    scrollId: textOrNull,
    /** The user, game or community that did it. */
    fromModel,
  },
) {
  protected override refreshDerived(map: JsonMap): void {
    if ('viewed_on' in map) keepOpenChanges(this, 'read');
  }

  static override readonly registerNullable = registerSupported;

  static registerSupportedList(list: readonly unknown[]): Ref<Ref<NotificationModel>[]> {
    return NotificationModel.registerList(list.filter(isSupportedNotificationPayload));
  }

  private get info(): NotificationTypeInfo {
    return notificationTypes[this.type];
  }

  /** Who the headline begins with. */
  get subject(): NotificationTypeInfo['subject'] {
    return this.info.subject;
  }

  /** The headline. None where the payload lacks something that it needs. */
  get sentence(): SentencePart[] {
    const parts = this.info.sentence?.(this) ?? [];
    return parts.map((part) => (typeof part === 'string' ? { text: part } : part));
  }

  get preview(): NotificationPreview | null {
    return this.info.preview?.(this) ?? null;
  }

  get target(): NotificationTarget | null {
    return this.info.target?.(this) ?? null;
  }
}

/** The same news, as they arrive live. */
export class EventItemModel extends record(
  { kind: 'EventItemModel', typeName: 'EventItem' },
  {
    ...eventFields,
    /** It also stands in the list of notifications. */
    isNotificationFeedItem: flagOrTrue,
  },
) {
  static override readonly registerNullable = registerSupported;
}
