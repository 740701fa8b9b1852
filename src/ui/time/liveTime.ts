import { useEffect, useReducer, useRef, useState } from 'react';
import { everyPeriod } from '@/core/ticker';

const MINUTE = 60_000;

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
