import { startTransition, useEffect, useRef, useState } from 'react';

export type Loaded<T> = { state: 'loading' | 'failed' } | { state: 'ready'; value: T };

/**
 * Loads something once for a view; a tile that scrolls out of sight and back loads again. A value
 * that is `known` is there at once.
 */
export function useLoaded<T>(load: () => Promise<T>, known?: T): Loaded<T> {
  const [result, setResult] = useState<Loaded<T>>(
    known === undefined ? { state: 'loading' } : { state: 'ready', value: known },
  );
  const first = useRef(result.state === 'loading' ? load : null);
  useEffect(() => {
    let isGone = false;
    // Tiles come by the dozen, and each may take its time.
    const settle = (next: Loaded<T>) =>
      startTransition(() => {
        if (!isGone) setResult(next);
      });
    first.current?.().then(
      (value) => settle({ state: 'ready', value }),
      () => settle({ state: 'failed' }),
    );
    return () => {
      isGone = true;
    };
  }, []);
  return result;
}
