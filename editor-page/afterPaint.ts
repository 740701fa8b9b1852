/** An unseen page is never painted; the task runs after this time instead. */
const UNSEEN_MS = 200;

/** Runs the task once after the next paint, however often it is asked for until then. */
export function afterPaint(task: () => void): () => void {
  let isWaiting = false;
  const run = () => {
    if (!isWaiting) return;
    isWaiting = false;
    task();
  };
  return () => {
    if (isWaiting) return;
    isWaiting = true;
    requestAnimationFrame(() => setTimeout(run));
    setTimeout(run, UNSEEN_MS);
  };
}
