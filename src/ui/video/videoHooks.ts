import type { ReactNode } from 'react';
import { defineHook } from '@/core/hook';
import type { AppVideoController } from './AppVideoController';

export type AppVideoPlayerControls = 'scrubber' | 'time';

export interface VideoControlsProps {
  controller: AppVideoController;
  controls: readonly AppVideoPlayerControls[];
  /** Leave the picture free: the video plays and nobody touches it. */
  hideChrome: boolean;
}

/** The controls come with the full-screen player; nothing else shows them. */
export const drawVideoControls =
  defineHook<(props: VideoControlsProps) => ReactNode>('drawVideoControls');

/**
 * Opens the page that shows a video alone. Before it is pushed, `isFullscreen` and `handoverPending`
 * of the controller are set, so that the video keeps running while the page takes it over.
 */
export const openVideoFullscreen =
  defineHook<(controller: AppVideoController) => void>('openVideoFullscreen');
