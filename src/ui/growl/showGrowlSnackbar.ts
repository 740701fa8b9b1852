import type { ReactNode } from 'react';
import { Ref } from '@/core/ref';
import { isAppAway, onLifecycleChange } from '@/platform/lifecycle';

export type SnackbarType = 'error' | 'success';

interface GrowlOptions {
  message?: string;
  /** Shown in place of the message, which is still what screen readers say. */
  content?: ReactNode;
  /** A tap runs this and takes the growl away; without it a tap does nothing. */
  onTap?: () => void;
  /** What could not be read: the growl goes once it was. */
  question?: string;
}

export interface Growl extends GrowlOptions {
  /** A growl that takes another's place comes in anew, even with the same text. */
  id: number;
  type: SnackbarType;
  message: string;
}

const GROWL_TIME_MS = 4000;

const defaultMessages: Record<SnackbarType, string> = {
  success: 'Task succeeded',
  error: "Can't do that now. Try again later?",
};

/** The growl on the screen; there is never more than one. */
export const currentGrowl = new Ref<Growl | null>(null);
let lastId = 0;
let timer: ReturnType<typeof setTimeout> | undefined;
let isWatching = false;

/** Tells the user briefly that something worked or failed, in place of what was told before. */
export function showGrowlSnackbar(type: SnackbarType, options: GrowlOptions = {}): void {
  const message = options.message ?? defaultMessages[type];
  const growl: Growl = { ...options, id: ++lastId, type, message };
  currentGrowl.set(growl);
  startTimer();
  if (!isWatching) onLifecycleChange(startTimer);
  isWatching = true;
}

/**
 * Starts the growl's time. It waits while nobody looks at the app, and begins anew when somebody is
 * back.
 */
function startTimer(): void {
  clearTimeout(timer);
  const growl = currentGrowl.peek();
  if (growl && !isAppAway()) timer = setTimeout(() => hideGrowl(growl), GROWL_TIME_MS);
}

/** Takes a growl away, unless another one has taken its place. */
export function hideGrowl(growl: Growl): void {
  if (currentGrowl.peek() === growl) currentGrowl.set(null);
}

export function hideGrowlAbout(question: string): void {
  const growl = currentGrowl.peek();
  if (growl?.question === question) hideGrowl(growl);
}

/** A new attempt takes away what was told of the one before. */
export function hideErrorGrowl(): void {
  const growl = currentGrowl.peek();
  if (growl?.type === 'error') hideGrowl(growl);
}
