import { Ref } from '@/core/ref';

/** Only browsers have a mouse. */
export const mouseIsDown = new Ref(false);
