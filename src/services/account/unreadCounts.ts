import { apiRequest } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { getIfType, getPayloadMap, payloadTypes } from '@/core/payload';
import { EventEmitter } from '@/core/reactions';
import type { Ref } from '@/core/ref';
import { getService } from '@/core/services';
import { CurrencyType } from '@/models/currency';
import type { GridBootstrap } from '@/realtime/grid/bootstrap';
import { GridService } from '@/realtime/grid/service';
import { onNewNotificationEvent } from '../notifications/newEventItems';
import { AccountService, type Currency } from './AccountService';
import { hearBalance } from './balances';

/**
 * The things that can be unread. One device of a user tells the others by these names that
 * something was seen.
 */
export enum UnreadCountKind {
  activity = 'activity',
  collaborationRequests = 'collaboration-requests',
  friendRequests = 'friend-requests',
  newQuest = 'new-quest',
  notifications = 'notifications',
  questActivity = 'quest-activity',
}

const KINDS = Object.values(UnreadCountKind);
const logger = new AppLogger('Grid');

export interface QuestSeen {
  kind: UnreadCountKind.newQuest | UnreadCountKind.questActivity;
  questId: number;
}

/** Another device of the user has seen a quest. */
export const questsSeenElsewhere = new EventEmitter<QuestSeen>();

interface Unread {
  count?: Ref<number>;
  flag?: Ref<boolean>;
  data?: JsonMap;
}

/** Resets what was unread and tells the user's other devices, once the live connection is up. */
export function clearUnreadCount(kind: UnreadCountKind, unread: Unread = {}): void {
  // Signing out drops what is still waiting.
  getService(GridService)
    .whenBootstrapped(() => clearCountAndSync(kind, unread))
    .catch(() => {});
}

async function clearCountAndSync(
  kind: UnreadCountKind,
  { count, flag, data = {} }: Unread,
): Promise<void> {
  if (count?.peek() === 0 || flag?.peek() === false) return;
  if (count) count.set(0);
  else flag?.set(false);

  const grid = getService(GridService);
  amendSeenQuest(grid, kind, data.questId);
  const message = { clientId: grid.clientId, type: kind, data };
  await grid.gridClient?.notificationChannel?.pushAndWait('view-notifications', message);
}

export function markActivityViewed(): void {
  clearUnreadCount(UnreadCountKind.activity, { count: AccountService.instance.activityCount });
}

export const markFriendRequestsRead = (): Promise<void> =>
  markRequestsRead(
    '/mobile/friend/mark-requests-read',
    UnreadCountKind.friendRequests,
    AccountService.instance.hasFriendRequests,
  );

export const markCollaborationInvitesRead = (): Promise<void> =>
  markRequestsRead(
    '/mobile/collaborator/mark-invites-read',
    UnreadCountKind.collaborationRequests,
    AccountService.instance.hasCollaborationRequests,
  );

async function markRequestsRead(
  path: string,
  kind: UnreadCountKind,
  flag: Ref<boolean>,
): Promise<void> {
  try {
    await apiRequest(path, { data: {} });
  } catch {
    // The flag stays, and the next visit tries again.
    return;
  }
  clearUnreadCount(kind, { flag });
}

/**
 * Keeps the bootstrap up to date with counts and balances that change later, so that a late
 * listener isn't told the old ones.
 */
function amendWhenChanged(grid: GridService, account: AccountService): void {
  const follow = <T>(ref: Ref<T>, amended: (value: T) => Partial<GridBootstrap>) =>
    ref.addListener(() => grid.amendBootstrap(() => amended(ref.peek())));
  follow(account.hasUnreadNotifications, (unread) =>
    unread
      ? { hasUnreadNotifications: true }
      : { hasUnreadNotifications: false, notificationUnreadCount: 0 },
  );
  follow(account.activityCount, (count) => ({ activityUnreadCount: count }));
  follow(account.hasFriendRequests, (has) => ({ hasNewFriendRequests: has }));
  follow(account.hasCollaborationRequests, (has) => ({ hasNewCollaborationRequests: has }));
  follow(account.coinBalance, (balance) => ({ coinBalance: balance }));
  follow(account.veskbuxBalance, (balance) => ({ buxBalance: balance }));
}

const questLists: { [Kind in UnreadCountKind]?: 'newQuestIds' | 'questActivityIds' } = {
  [UnreadCountKind.newQuest]: 'newQuestIds',
  [UnreadCountKind.questActivity]: 'questActivityIds',
};

/** A quest that was seen is not new any more, on whichever device. */
function amendSeenQuest(grid: GridService, kind: UnreadCountKind, questId: unknown): void {
  const list = questLists[kind];
  if (list) grid.amendBootstrap((last) => ({ [list]: last[list].filter((id) => id !== questId) }));
}

/** Keeps the account's counts and balances as the live connection tells them. */
export function followGrid(grid: GridService): void {
  const account = AccountService.instance;
  grid.onBootstrap((bootstrap) => {
    account.hasUnreadNotifications.set(
      bootstrap.hasUnreadNotifications || bootstrap.notificationUnreadCount > 0,
    );
    account.activityCount.set(bootstrap.activityUnreadCount);
    account.hasFriendRequests.set(bootstrap.hasNewFriendRequests);
    account.hasCollaborationRequests.set(bootstrap.hasNewCollaborationRequests);
    if (bootstrap.coinBalance !== null) hearBalance('coins', bootstrap.coinBalance);
    if (bootstrap.buxBalance !== null) hearBalance('veskbux', bootstrap.buxBalance);
  });
  amendWhenChanged(grid, account);
  questsSeenElsewhere.subscribe(({ kind, questId }) => amendSeenQuest(grid, kind, questId));
  grid.onNotificationEvent('clear-notifications', (message) =>
    onClearNotifications(message, grid.clientId),
  );
  grid.onNotificationEvent('new-notification', onNewNotificationEvent);
  grid.onNotificationEvent('wallet-updated', onWalletUpdated);
}

export function onClearNotifications(message: JsonMap, ownClientId: string): void {
  logger.info('Got clear notifications.', { type: message.type });
  if (message.clientId === ownClientId) {
    logger.fine('Skipping clear since same client.');
    return;
  }
  const account = AccountService.instance;
  const kind = KINDS.find((known) => known === message.type);
  switch (kind) {
    case undefined:
      logger.warning('Skip clear since unknown type.');
      break;
    case UnreadCountKind.notifications:
      account.hasUnreadNotifications.set(false);
      break;
    case UnreadCountKind.friendRequests:
      account.hasFriendRequests.set(false);
      break;
    case UnreadCountKind.collaborationRequests:
      account.hasCollaborationRequests.set(false);
      break;
    case UnreadCountKind.newQuest:
    case UnreadCountKind.questActivity: {
      const { questId: said = getPayloadMap(message.data).questId } = message;
      const questId = getIfType(said, payloadTypes.int);
      if (questId !== null) questsSeenElsewhere.emit({ kind, questId });
      break;
    }
  }
}

/** Each purse by its own name, and by that of the currency in it. */
const purses = new Map<unknown, Currency>([
  ['coins', 'coins'],
  ['veskbux', 'veskbux'],
  [CurrencyType.coins, 'coins'],
  [CurrencyType.veskbux, 'veskbux'],
]);

function onWalletUpdated({ identifier, available_balance }: JsonMap): void {
  logger.info('Wallet updated message.');
  const balance = getIfType(available_balance, payloadTypes.int);
  const purse = purses.get(identifier);
  if (balance === null) {
    const reason = new Error('Payload [available_balance] in payload is null or missing.');
    logger.severe('Missing available balance.', reason);
  } else if (purse) {
    hearBalance(purse, balance);
  } else {
    const reason = new Error("Payload [identifier] doesn't match any of our known currency types.");
    logger.severe('Unknown currency type.', reason);
  }
}
