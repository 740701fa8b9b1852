import { useEffect, useReducer, useRef, useState } from 'react';
import { serverNow } from '@/core/serverTime';
import { everyPeriod } from '@/core/ticker';

const SECOND = 1000;
const MINUTE = 60 * SECOND;

/** Redraws the calling view in every period. */
export function usePeriodicRedraw(period: number): void {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => everyPeriod(period, redraw), [period]);
}

/** A text that depends on the time: the calling view redraws only when the text has changed. */
export function useLiveText(compute: () => string, period = MINUTE): string {
  const latest = useRef(compute);
  latest.current = compute;
  const text = compute();
  const [, setText] = useState(text);
  useEffect(() => everyPeriod(period, () => setText(latest.current())), [period]);
  return text;
}

/** Whether a moment is still to come: the calling view redraws when it has. */
export const useIsAhead = (date: Date | null): boolean =>
  useLiveText(() => (date && date > serverNow() ? 'ahead' : ''), date ? SECOND : 0) !== '';
