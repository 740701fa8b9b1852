import { fetchTimezoneList } from '@/core/api';

const MINUTE_MS = 60_000;
const LARGEST_OFFSET_MS = 15 * 60 * MINUTE_MS;

export interface TimezoneEntry {
  name: string;
  region: string;
  /** Seconds east of UTC, at the moment. */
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
async function loadTimezones(): Promise<TimezoneEntry[]> {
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

/**
 * Time zones that were renamed. Some systems use the old name and some the new one; browsers know
 * both, phones don't.
 */
const laterNames: Partial<Record<string, string>> = {
  UTC: 'Etc/UTC',
  'Africa/Asmera': 'Africa/Asmara',
  'America/Buenos_Aires': 'America/Argentina/Buenos_Aires',
  'America/Catamarca': 'America/Argentina/Catamarca',
  'America/Coral_Harbour': 'America/Atikokan',
  'America/Cordoba': 'America/Argentina/Cordoba',
  'America/Godthab': 'America/Nuuk',
  'America/Indianapolis': 'America/Indiana/Indianapolis',
  'America/Jujuy': 'America/Argentina/Jujuy',
  'America/Louisville': 'America/Kentucky/Louisville',
  'America/Mendoza': 'America/Argentina/Mendoza',
  'Asia/Calcutta': 'Asia/Kolkata',
  'Asia/Katmandu': 'Asia/Kathmandu',
  'Asia/Rangoon': 'Asia/Yangon',
  'Asia/Saigon': 'Asia/Ho_Chi_Minh',
  'Atlantic/Faeroe': 'Atlantic/Faroe',
  'Europe/Kiev': 'Europe/Kyiv',
  'Pacific/Enderbury': 'Pacific/Kanton',
  'Pacific/Ponape': 'Pacific/Pohnpei',
  'Pacific/Truk': 'Pacific/Chuuk',
};
const laterName = (name: string) => laterNames[name] ?? name;

/** The zone of this name, by whichever of its names the site lists it. */
export function findTimezone(
  groups: ReadonlyMap<string, readonly TimezoneEntry[]>,
  name: string,
): TimezoneEntry | undefined {
  const zones = [...groups.values()].flat();
  return (
    zones.find((zone) => zone.name === name) ??
    zones.find((zone) => laterName(zone.name) === laterName(name))
  );
}

/**
 * How far the clocks of a zone are ahead of UTC at a moment, by its rules on that date. Where the
 * device doesn't know the zone, by what the site says of today.
 */
export function offsetAt({ name, offset }: TimezoneEntry, moment: number): number {
  const ahead = clockAt(name, moment) - Math.floor(moment / MINUTE_MS) * MINUTE_MS;
  return Math.abs(ahead) <= LARGEST_OFFSET_MS ? ahead : offset * 1000;
}

/**
 * The time that clocks in a zone show, as if it were UTC. Read from plain text, which phones write
 * reliably.
 */
function clockAt(timeZone: string, moment: number): number {
  try {
    const text = new Intl.DateTimeFormat('en-US', {
      timeZone,
      year: 'numeric',
      month: 'numeric',
      day: 'numeric',
      hour: 'numeric',
      minute: 'numeric',
    }).format(moment);
    const [month = NaN, day, year = NaN, hour = NaN, minute] = (text.match(/\d+/g) ?? []).map(
      Number,
    );
    // An iPhone that shows 24 hours does so here, too.
    const half = /[AP]M/i.exec(text)?.[0].toUpperCase();
    const hours = half ? (hour % 12) + (half === 'PM' ? 12 : 0) : hour % 24;
    return Date.UTC(year, month - 1, day, hours, minute);
  } catch {
    return NaN;
  }
}
