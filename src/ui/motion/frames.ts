/** Ends when the current frame has been drawn; then runs the callback, if there is one. */
export async function afterNextFrame(callback?: () => void): Promise<void> {
  await new Promise<void>((resolve) => requestAnimationFrame(() => resolve()));
  callback?.();
}

const frameCallbacks = new Set<() => void>();
let scheduled: number | undefined;

/**
 * Runs the callback with every frame, until the function that this returns is called.
 * @public
 */
export function addFrameCallback(callback: () => void): () => void {
  frameCallbacks.add(callback);
  scheduled ??= requestAnimationFrame(runFrame);
  return () => {
    frameCallbacks.delete(callback);
    if (frameCallbacks.size > 0 || scheduled === undefined) return;
    cancelAnimationFrame(scheduled);
    scheduled = undefined;
  };
}

function runFrame(): void {
  scheduled = requestAnimationFrame(runFrame);
  for (const callback of [...frameCallbacks]) callback();
}
