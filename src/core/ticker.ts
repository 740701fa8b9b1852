import { onLifecycleChange } from '@/platform/lifecycle';
import { reportError } from './crashReports';
import { serverNow } from './serverTime';

interface Tick {
  period: number;
  callback: () => void;
  due: number;
}

/**
 * So long a clock may stand still once the device's own was set back, or has slept with the app in
 * front.
 */
const LONGEST_WAIT_MS = 60_000;

const ticks = new Set<Tick>();
let timer: ReturnType<typeof setTimeout> | undefined;
let timerDue = Number.POSITIVE_INFINITY;

/** The next full period of the server's clock, so that all clocks on a page turn together. */
const nextDue = (period: number): number => {
  const now = serverNow().getTime();
  return now - (now % period) + period;
};

function schedule(): void {
  clearTimeout(timer);
  timerDue = Math.min(...[...ticks].map((tick) => tick.due));
  // Timers leave out fractions, and would wake up before anything is due.
  const wait = Math.min(Math.ceil(Math.max(timerDue - serverNow().getTime(), 0)), LONGEST_WAIT_MS);
  if (ticks.size > 0) timer = setTimeout(run, wait);
}

function run(): void {
  const now = serverNow().getTime();
  for (const tick of [...ticks]) {
    const isAhead = tick.due > now && tick.due - now <= tick.period;
    if (isAhead || !ticks.has(tick)) continue;
    tick.due = nextDue(tick.period);
    try {
      tick.callback();
    } catch (error) {
      reportError(error);
    }
  }
  schedule();
}

onLifecycleChange((state) => state === 'resumed' && schedule());

/**
 * Calls back once in every period until it is canceled. However many wait, there is one timer;
 * a period of zero never calls.
 */
export function everyPeriod(period: number, callback: () => void): () => void {
  if (period <= 0) return () => {};
  const tick: Tick = { period, callback, due: nextDue(period) };
  ticks.add(tick);
  // A timer doesn't count the time that the device sleeps, and would come too late.
  if (tick.due < timerDue || timerDue < serverNow().getTime()) schedule();
  return () => {
    ticks.delete(tick);
    if (ticks.size === 0) schedule();
  };
}
