import { one, oneOfKind, oneOrNull, resetWhenAbsent, text, time, timeOrNull } from './store/fields';
import { record } from './store/record';

/** The thanks that a creator sends to a supporter. */
export class SupporterMessageModel extends record(
  { kind: 'SupporterMessageModel', typeName: 'SupporterMessage' },
  {
    fromUser: one('User'),
    toUser: oneOrNull('User'),
    sentOn: time,
    skippedOn: timeOrNull,
    /** A content document in JSON text. */
    content: text,
  },
) {}

/** Someone supported the signed-in creator, for example with a charged sticker. */
export class SupporterActionModel extends record(
  { kind: 'SupporterActionModel', typeName: 'SupporterAction' },
  {
    user: one('User'),
    type: text,
    addedOn: time,
    message: oneOrNull('SupporterMessageModel'),
    resourceType: text,
    /** The thing that was supported, where the app can show it. */
    resource: resetWhenAbsent(
      oneOfKind(({ resource_type }, held) => {
        const type = resource_type ?? (held as { resourceType?: string } | null)?.resourceType;
        return type === 'Emberlit_Post' ? ('EmberlitPost' as const) : null;
      }),
    ),
  },
) {}
