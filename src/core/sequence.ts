type Progress = (share: number) => void;

/**
 * The things that a step of a sequence can wait for. After the sequence was canceled, none of them
 * ends.
 */
export interface Stage {
  wait(ms: number): Promise<void>;
  /** Calls back for every frame of `duration` milliseconds, from 0 to exactly 1. */
  frames(duration: number, onProgress: Progress): Promise<void>;
  /** Plays an animation to its end, and stops it when the sequence is canceled. */
  play(animation: { start(done?: () => void): void; stop(): void }): Promise<void>;
}

/**
 * Runs an animation in stages, written as an ordinary async function. The returned function cancels
 * it wherever it is: whatever it waits for then never comes.
 */
export function playSequence(steps: (stage: Stage) => Promise<void>): () => void {
  const stops = new Set<() => void>();
  const until = (begin: (done: () => void) => () => void) =>
    new Promise<void>((resolve) => {
      const stop = begin(() => {
        stops.delete(stop);
        if (!cancelled) resolve();
      });
      stops.add(stop);
    });
  let cancelled = false;

  void steps({
    wait: (ms) =>
      until((done) => {
        const timer = setTimeout(done, ms);
        return () => clearTimeout(timer);
      }),
    frames: (duration, onProgress) =>
      until((done) => {
        const start = Date.now();
        const draw = () => {
          const share = Math.min((Date.now() - start) / duration, 1);
          onProgress(share);
          if (share < 1) frame = requestAnimationFrame(draw);
          else done();
        };
        let frame = requestAnimationFrame(draw);
        return () => cancelAnimationFrame(frame);
      }),
    play: (animation) =>
      until((done) => {
        animation.start(done);
        return () => animation.stop();
      }),
  });

  return () => {
    cancelled = true;
    for (const stop of stops) stop();
    stops.clear();
  };
}
