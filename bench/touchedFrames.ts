import type { JSHandle } from 'playwright-core';

const SETTLING_MS = 400;

export interface Recording {
  frames: number[];
  touches: { from: number; to: number }[];
}

/** Runs in the page: notes when frames are drawn, and when a finger is on the screen. */
export function startRecording(): Recording {
  const recording: Recording = { frames: [], touches: [] };
  requestAnimationFrame(function draw(now) {
    recording.frames.push(now);
    requestAnimationFrame(draw);
  });
  const options = { capture: true, passive: true };
  const begin = ({ timeStamp }: Event) =>
    recording.touches.push({ from: timeStamp, to: timeStamp });
  // The end of a touch isn't heard when what it began on has gone.
  const goOn = ({ timeStamp }: Event) => {
    const touch = recording.touches.at(-1);
    if (touch) touch.to = timeStamp;
  };
  window.addEventListener('touchstart', begin, options);
  window.addEventListener('touchmove', goOn, options);
  window.addEventListener('touchend', goOn, options);
  return recording;
}

/**
 * How long the frames took that were drawn during a touch, and until the page had settled. The page
 * forgets them, so that they count for nothing when its memory is measured.
 */
export async function takeTouchedFrames(recording: JSHandle<Recording>): Promise<number[]> {
  const { frames, touches } = await recording.evaluate((held) => ({
    frames: held.frames.splice(0),
    touches: held.touches.splice(0),
  }));
  return frames.flatMap((end, i) => {
    const start = frames[i - 1] ?? end;
    const isTouched = touches.some(({ from, to }) => end > from && start <= to + SETTLING_MS);
    return isTouched ? [end - start] : [];
  });
}
