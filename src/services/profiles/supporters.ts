import { getIfType, getPayloadList, isMap, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { User } from '@/models';

/** Somebody who gives a creator charged stickers, and how much that was. */
export interface TopSupporter {
  user: Ref<User>;
  value: number;
}

/** The signed-in user's support for a creator. */
export interface OwnSupport {
  lastPeriod: number;
  total: number;
}

export const parseTopSupporters = (list: unknown): TopSupporter[] =>
  getPayloadList(list).flatMap((entry) => {
    if (!isMap(entry)) return [];
    const value = getIfType(entry.value, payloadTypes.int);
    if (value === null || value < 0) return [];
    const user = isMap(entry.user) ? User.registerNullable(entry.user) : null;
    return user ? { user, value } : [];
  });

export function parseOwnSupport(value: unknown): OwnSupport {
  const { lastPeriod, total } = isMap(value) ? value : {};
  const [period, all] = [lastPeriod, total].map((it) => getIfType(it, payloadTypes.int));
  return period == null || all == null
    ? { lastPeriod: 0, total: 0 }
    : { lastPeriod: period, total: all };
}
