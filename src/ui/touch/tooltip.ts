import type { LayoutRectangle } from 'react-native';
import { Ref } from '@/core/ref';

interface ShownTooltip {
  message: string;
  /** In the window. */
  anchor: LayoutRectangle;
}

const SHOWN_MS = 1500;

/** The one tooltip that is shown at the moment. */
export const currentTooltip = new Ref<ShownTooltip | null>(null);
let timer: ReturnType<typeof setTimeout> | undefined;

export function showTooltip(message: string, anchor: LayoutRectangle): void {
  clearTimeout(timer);
  currentTooltip.set({ message, anchor });
  timer = setTimeout(() => currentTooltip.set(null), SHOWN_MS);
}
