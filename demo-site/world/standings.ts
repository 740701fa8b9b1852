/*
 * Works out a person's unread counts, pending requests, new quests and balances from the world,
 * and clears them as news is looked at. The figures are computed once per user and then kept in
 * world.standings. Callers share that object, so what clearNews changes in it shows up in the next
 * standingOf.
 */
import type { JsonMap } from '../site/requests.ts';
import type { World } from './index.ts';
import { isListed } from './notifications.ts';
import { progressOf, type QuestProgress, questsOf } from './quests.ts';

/** The counts and balances of a person. */
export interface Standing {
  notificationUnreadCount: number;
  activityUnreadCount: number;
  hasNewFriendRequests: boolean;
  hasNewCollaborationRequests: boolean;
  newQuestIds: number[];
  questActivityIds: number[];
  coinBalance: number;
  buxBalance: number;
  charge: JsonMap;
}

const countUnread = ({ notifications }: World, userId: number): number =>
  [...notifications.values()].filter(
    (row) => row.user_id === userId && !row.viewed_on && isListed(row),
  ).length;

export function standingOf(world: World, userId: number): Standing {
  // Rows added to the world after the first call don't change a standing that is already kept;
  // whoever adds them must update this object too.
  let standing = world.standings.get(userId);
  if (!standing) {
    const idsOf = (test: (progress: QuestProgress) => boolean) =>
      questsOf(world, userId)
        .filter((quest) => test(progressOf(world, userId, quest)))
        .map(({ id }) => id);
    standing = {
      notificationUnreadCount: countUnread(world, userId),
      activityUnreadCount: 3,
      hasNewFriendRequests: [...world.friendships.values()].some(
        ({ target_user_id, accepted_on }) => target_user_id === userId && !accepted_on,
      ),
      hasNewCollaborationRequests: [...world.collaborators.values()].some(
        ({ user_id, accepted_on }) => user_id === userId && !accepted_on,
      ),
      newQuestIds: idsOf(({ accepted, seen }) => !accepted && !seen),
      questActivityIds: [],
      coinBalance: 1250,
      buxBalance: 40,
      charge: { charge: 7, max: 7, costs: { sticker: 2 } },
    };
    world.standings.set(userId, standing);
  }
  return standing;
}

/** Somebody has looked at one kind of news; unknown kinds change nothing. */
export function clearNews(standing: Standing, type: unknown, data: JsonMap) {
  // The comparison is strict: a questId sent as the string "12" removes nothing from a list of
  // numbers.
  const others = (ids: number[]) => ids.filter((id) => id !== data.questId);
  const clear: Record<string, () => void> = {
    activity: () => {
      standing.activityUnreadCount = 0;
    },
    notifications: () => {
      standing.notificationUnreadCount = 0;
    },
    'friend-requests': () => {
      standing.hasNewFriendRequests = false;
    },
    'collaboration-requests': () => {
      standing.hasNewCollaborationRequests = false;
    },
    'new-quest': () => {
      standing.newQuestIds = others(standing.newQuestIds);
    },
    'quest-activity': () => {
      standing.questActivityIds = others(standing.questActivityIds);
    },
  };
  // The own-property check keeps a type such as "toString" from reaching a method that the object
  // inherits.
  if (typeof type === 'string' && Object.hasOwn(clear, type)) clear[type]?.();
}
