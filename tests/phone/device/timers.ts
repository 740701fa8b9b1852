const { setTimeout: startTimeout, setInterval: startInterval } = globalThis;
const running = new Set<NodeJS.Timeout>();

const noted =
  <Start extends (...args: never[]) => NodeJS.Timeout>(start: Start) =>
  (...args: Parameters<Start>) => {
    const timer = start(...args);
    running.add(timer);
    return timer;
  };

/** An app that ends takes its timers along; here they would go on in the next one. */
export function noteTimers(): void {
  Object.assign(globalThis, {
    setTimeout: noted(startTimeout),
    setInterval: noted(startInterval),
  });
}

export function stopTimers(): void {
  for (const timer of running) clearTimeout(timer);
  running.clear();
}
