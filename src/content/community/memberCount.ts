import { formatCount, formatCountCompact } from '@/ui/format/counts';

const counted = (count: string, isOne: boolean) => `${count} ${isOne ? 'Member' : 'Members'}`;

/** "12,345 Members" */
export const memberCount = (count: number): string => counted(formatCount(count), count === 1);

/** "12.3K Members", where there is little room. */
export const memberCountCompact = (count: number): string =>
  counted(formatCountCompact(count), count === 1);
