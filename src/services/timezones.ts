import { fetchTimezoneList } from '@/core/api';

export interface TimezoneEntry {
  name: string;
  region: string;
  /** Seconds east of UTC. */
  offset: number;
  /** "(UTC+2:00) Europe/Paris" */
  label: string;
}

let rawList: unknown[] | null = null;
let groups: ReadonlyMap<string, TimezoneEntry[]> | null = null;

function offsetText(offset: number): string {
  if (offset === 0) return '';
  const minutes = Math.abs(Math.trunc(offset / 60));
  const clock = `${Math.trunc(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`;
  return (offset > 0 ? '+' : '-') + clock;
}

function toEntry(raw: unknown): TimezoneEntry {
  const { i, r, o } = (raw ?? {}) as { i?: unknown; r?: unknown; o?: unknown };
  const name = typeof i === 'string' ? i : 'ERROR';
  const offset = typeof o === 'number' ? o : 0;
  return {
    name,
    region: typeof r === 'string' ? r : 'ERROR',
    offset,
    label: `(UTC${offsetText(offset)}) ${name}`,
  };
}

/** The site's time zones; an answer without any is not kept, so that it is asked again. */
export async function loadTimezones(): Promise<TimezoneEntry[]> {
  const list = rawList ?? (await fetchTimezoneList());
  if (list.length > 0) rawList = list;
  return list.map(toEntry);
}

/** By region, in the order in which the regions first appear. */
export async function loadTimezoneGroups(): Promise<ReadonlyMap<string, TimezoneEntry[]>> {
  if (groups) return groups;
  const entries = await loadTimezones();
  const grouped = new Map<string, TimezoneEntry[]>();
  for (const entry of entries) {
    grouped.set(entry.region, [...(grouped.get(entry.region) ?? []), entry]);
  }
  if (grouped.size > 0) groups = grouped;
  return grouped;
}
