/*
 * Turns the untyped reply to a join into a `GridBootstrap` with every field filled in. A count
 * that is missing or of the wrong type becomes 0, a flag false, and a balance or the charge null,
 * so that readers need no checks of their own.
 */
import {
  getIfType,
  getPayloadList,
  getPayloadMap,
  type JsonMap,
  payloadTypes,
} from '@/core/payload';

/**
 * The counts and balances that the site sends about the signed-in user each time the notification
 * channel is joined.
 */
export interface GridBootstrap {
  notificationUnreadCount: number;
  /**
   * Only a literal `true` counts; 1 or "true" reads as false.
   */
  hasUnreadNotifications: boolean;
  activityUnreadCount: number;
  hasNewFriendRequests: boolean;
  hasNewCollaborationRequests: boolean;
  /**
   * Entries that are no integers are dropped one by one: `[1, '2', 'x', null]` gives `[1, 2]`.
   */
  newQuestIds: number[];
  questActivityIds: number[];
  /**
   * Null means that the reply named no valid balance, which is not the same as a balance of 0.
   */
  coinBalance: number | null;
  buxBalance: number | null;
  charge: JsonMap | null;
}

export function readGridBootstrap(response: unknown): GridBootstrap {
  const payload = getPayloadMap(response);
  const int = (key: string) => getIfType(payload[key], payloadTypes.int);
  return {
    notificationUnreadCount: int('notificationUnreadCount') ?? 0,
    hasUnreadNotifications: payload.hasUnreadNotifications === true,
    activityUnreadCount: int('activityUnreadCount') ?? 0,
    hasNewFriendRequests: payload.hasNewFriendRequests === true,
    hasNewCollaborationRequests: payload.hasNewCollaborationRequests === true,
    newQuestIds: readIds(payload.newQuestIds),
    questActivityIds: readIds(payload.questActivityIds),
    coinBalance: int('coinBalance'),
    buxBalance: int('buxBalance'),
    charge: getIfType(payload.charge, payloadTypes.map),
  };
}

/** Ids come as numbers or as their texts. */
const readIds = (value: unknown): number[] =>
  getPayloadList(value)
    .map((id) => (typeof id === 'string' && /^-?\d+$/.test(id) ? Number(id) : id))
    .filter(payloadTypes.int.is);
