import type { JsonMap } from '@/core/jsonTypes';
import type { Poll } from '@/models';
import { pollLimits } from './editorLimits';

/** A poll as its author writes it. */
export interface PostPollData {
  /** In seconds. */
  readonly duration: number;
  /** Its results stay hidden. */
  readonly isPrivate: boolean;
  readonly items: readonly string[];
  /** It runs on the site: its choices and its end stand. */
  readonly hasStarted: boolean;
}

export const newPoll: PostPollData = {
  duration: 24 * 3600,
  isPrivate: false,
  items: ['', ''],
  hasStarted: false,
};

export const pollDataOf = ({ duration, isPrivate, items, endTime }: Poll): PostPollData => ({
  duration,
  isPrivate,
  items: items.peek().map((item) => item.peek().text),
  hasStarted: endTime !== null,
});

/** The parts of a running time, as the author types them. */
export interface PollTime {
  days: string;
  hours: string;
  minutes: string;
}

export function pollTimeOf(duration: number): PollTime {
  const all = Math.trunc(duration / 60);
  const days = Math.floor(all / 1440);
  const hours = Math.floor((all - days * 1440) / 60);
  return {
    days: String(days),
    hours: String(hours),
    minutes: String(all - days * 1440 - hours * 60),
  };
}

const numberIn = (text: string) => (/^\d+$/.test(text) ? Number(text) : -1);

export const pollDuration = ({ days, hours, minutes }: PollTime): number =>
  numberIn(days) * 86_400 + numberIn(hours) * 3600 + numberIn(minutes) * 60;

/** The reason why a poll can't be saved, or null. */
export function pollProblem(time: PollTime, items: readonly string[]): string | null {
  const [days, hours, minutes] = [time.days, time.hours, time.minutes].map(numberIn) as [
    number,
    number,
    number,
  ];
  const total = pollDuration(time) / 60;
  const { fewestChoices, leastMinutes, mostDays } = pollLimits;
  const bounds = `Polls must be between ${leastMinutes} minutes and ${mostDays} days long.`;
  if (hours > 23 || minutes > 59) return 'Invalid format for Hours or Minutes.';
  if (days < 0 || hours < 0 || minutes < 0) return 'Invalid format for Days, Hours, or Minutes.';
  if (total < leastMinutes) return `Too short! ${bounds}`;
  if (total > mostDays * 24 * 60) return `Too long! ${bounds}`;
  const areFilled = items.map((text) => text.trim() !== '');
  if (areFilled.filter(Boolean).length < fewestChoices) {
    return `Polls need at least ${fewestChoices} choices filled out.`;
  }
  return areFilled.includes(false) ? `Choice ${areFilled.indexOf(false) + 1} is empty.` : null;
}

/** The poll as the site wants it. */
export function pollPayload({ duration, isPrivate, items }: PostPollData): JsonMap {
  const { days, hours, minutes } = pollTimeOf(duration);
  return {
    poll_duration: Math.trunc(duration),
    poll_days: days,
    poll_hours: hours,
    poll_minutes: minutes,
    poll_is_private: isPrivate,
    poll_item_count: items.length,
    ...Object.fromEntries(items.map((text, i) => [`poll_item${i + 1}`, text])),
  };
}
