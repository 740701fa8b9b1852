import { countOf, formatCountCompact } from '@/ui/format/counts';

/** "12,345 Members" */
export const memberCount = (count: number): string => countOf(count, 'Member');

/** "12.3K Members", where there is little room. */
export const memberCountCompact = (count: number): string =>
  countOf(count, 'Member', 'Members', formatCountCompact);
