import type { AppVideoController } from '@/ui/video/AppVideoController';

const LONG_MS = 6000;

/** Whether a video is long enough to look for a place in it; a tracked read. */
export const isLongVideo = (video: AppVideoController | null): boolean =>
  video !== null && Math.trunc(video.duration.value) > LONG_MS;
