import { Ref } from '@/core/ref';

/** Whether a button of the mouse is down: until it is let go, nothing may move from under it. */
export const mouseIsDown = new Ref(false);

const follow = ({ pointerType, buttons }: PointerEvent) =>
  mouseIsDown.set(pointerType === 'mouse' && buttons !== 0);
// A release over a frame isn't told, but the next move is.
for (const type of ['pointerdown', 'pointermove', 'pointerup'] as const) {
  window.addEventListener(type, follow, { capture: true, passive: true });
}
