import { defineHook } from '@/core/hook';
import type { AppVideoController } from './AppVideoController';

/** Shows a video alone, across a phone that was turned. */
export const openVideoFullscreen =
  defineHook<(controller: AppVideoController) => void>('openVideoFullscreen');
