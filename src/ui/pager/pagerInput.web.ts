import { type RefObject, useEffect, useRef } from 'react';
import { scrollsInside } from '@/ui/touch/scrollsInside';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import type { PagerInput } from './pagerInput';

const TURN_MS = 450;
const PAUSE_MS = 120;
/**
 * The distance that one notch of a mouse wheel sends. A trackpad sends less, and goes on for a
 * while after the swipe.
 */
const NOTCH = 100;

/** Turns pages with the wheel and with the arrow keys. */
export function usePagerInput(box: RefObject<ViewElement | null>, input: PagerInput): void {
  const latest = useRef(input);
  latest.current = input;
  const { isEnabled } = input;

  useEffect(() => {
    const element = box.current as unknown as HTMLElement | null;
    if (!element || !isEnabled) return;
    const wheel = wheelReader((by) => latest.current.turn(by));
    const onWheel = (event: WheelEvent) => {
      const { deltaX: x, deltaY: y } = event;
      const [delta, across] = latest.current.isVertical ? [y, x] : [x, y];
      if (!delta || event.ctrlKey) return;
      if (scrollsInside(event.target, element, { x, y })) {
        if (Math.abs(delta) > Math.abs(across)) wheel.pass(delta, event.timeStamp);
        return;
      }
      event.preventDefault();
      wheel.turn(delta, event.timeStamp);
    };
    const onKey = (event: KeyboardEvent) => {
      const by = keyTurn(event, latest.current.isVertical);
      if (!by || event.defaultPrevented || isTaken(event.target) || isOutOfSight(element)) return;
      event.preventDefault();
      latest.current.turn(by);
    };
    element.addEventListener('wheel', onWheel, { passive: false });
    window.addEventListener('keydown', onKey);
    return () => {
      element.removeEventListener('wheel', onWheel);
      window.removeEventListener('keydown', onKey);
    };
  }, [box, isEnabled]);
}

/** Other pages or tabs lie over it. */
const isOutOfSight = (element: HTMLElement) =>
  element.closest('[inert]') !== null || !element.checkVisibility();

function keyTurn(event: KeyboardEvent, isVertical: boolean): 1 | -1 | 0 {
  const { key, altKey, ctrlKey, metaKey } = event;
  // The browser's own, such as Alt with an arrow for the page before.
  if (altKey || ctrlKey || metaKey) return 0;
  const [next, previous] = isVertical ? ['ArrowDown', 'ArrowUp'] : ['ArrowRight', 'ArrowLeft'];
  if (key === next || (isVertical && key === 'PageDown')) return 1;
  return key === previous || (isVertical && key === 'PageUp') ? -1 : 0;
}

const isTaken = (target: EventTarget | null) =>
  target instanceof HTMLElement &&
  (target.isContentEditable || /^(INPUT|TEXTAREA|SELECT)$/.test(target.tagName));

/** One page for each swipe over a trackpad, however long it goes on by itself. */
function wheelReader(turn: (by: 1 | -1) => void) {
  let last = { time: Number.NEGATIVE_INFINITY, strength: 0 };
  let usedAt = Number.NEGATIVE_INFINITY;
  return {
    turn(delta: number, time: number) {
      const strength = Math.abs(delta);
      const isNew =
        time - last.time > PAUSE_MS || strength > last.strength * 1.5 || strength >= NOTCH;
      last = { time, strength };
      if (!isNew || time - usedAt < TURN_MS) return;
      usedAt = time;
      turn(delta > 0 ? 1 : -1);
    },
    /** It has scrolled a text, and what is left of the swipe at its end turns no page. */
    pass(delta: number, time: number) {
      last = { time, strength: Math.abs(delta) };
      usedAt = time;
    },
  };
}
