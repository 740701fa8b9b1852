import type { ApiCall } from './call.ts';
import type { JsonMap } from './requests.ts';

/** One page of a list that is asked for by its number, from 1 on. */
export function numberedPage<T>(list: T[], page: unknown, perPage: number): T[] {
  const number = Math.max(1, Math.floor(Number(page) || 1));
  return list.slice((number - 1) * perPage, number * perPage);
}

/** Reads {"perPage", "pos"} as the app's lists send it for one of their fields. */
export function listWish(wanted: unknown): { perPage: number; pos: unknown } {
  const { perPage, pos } = (typeof wanted === 'object' ? wanted : {}) as JsonMap;
  return { perPage: Math.min(100, Number(perPage) || 24), pos };
}

/** The rows that follow a moment, in a list that runs from new to old. */
export function pageBefore<T>(list: T[], timeOf: (row: T) => number, wanted: unknown): T[] {
  const { perPage, pos } = listWish(wanted);
  const before = pos === undefined || pos === null ? Number.POSITIVE_INFINITY : Number(pos);
  return list.filter((row) => timeOf(row) < before).slice(0, perPage);
}

/**
 * One page of a list that goes on from the last row seen. The scroll id holds the row's place beside
 * its id, so that the list also goes on when that row has gone.
 */
export function scrolledPage<T extends { id: number }>(
  call: ApiCall,
  list: T[],
  perPage: number,
): { row: T; scroll_id: string }[] {
  const [place, id] = String(call.body.scrollId ?? '')
    .split('.')
    .map(Number);
  const found = id ? list.findIndex((row) => row.id === id) : -1;
  const start = found >= 0 ? found + 1 : (place ?? 0) || 0;
  return list.slice(start, start + perPage).map((row, i) => {
    return { row, scroll_id: `${start + i + 1}.${row.id}` };
  });
}
