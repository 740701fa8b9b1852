import type { LayoutRectangle } from 'react-native';
import { Ref } from '@/core/ref';

export interface TooltipOptions {
  /** Stands above the message. */
  title?: string;
  /** For texts that take longer to read. */
  shownMs?: number;
}

/** For whole sentences: people read them at their own pace, and a touch anywhere puts them away. */
export const UNTIL_READ_MS = 30_000;

interface ShownTooltip {
  message: string;
  title?: string;
  /** In the window. */
  anchor: LayoutRectangle;
}

/** The one tooltip that is shown at the moment. */
export const currentTooltip = new Ref<ShownTooltip | null>(null);
let timer: ReturnType<typeof setTimeout> | undefined;

export function showTooltip(
  message: string,
  anchor: LayoutRectangle,
  { title, shownMs = 1500 }: TooltipOptions = {},
): void {
  clearTimeout(timer);
  currentTooltip.set({ message, title, anchor });
  timer = setTimeout(hideTooltip, shownMs);
}

export function hideTooltip(): void {
  clearTimeout(timer);
  currentTooltip.set(null);
}
