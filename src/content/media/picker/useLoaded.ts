import { useEffect, useRef, useState } from 'react';

export type Loaded<T> = { state: 'loading' | 'failed' } | { state: 'ready'; value: T };

/** What `load` gives, asked for once: a tile that scrolls out of sight and back asks again. */
export function useLoaded<T>(load: () => Promise<T>): Loaded<T> {
  const [result, setResult] = useState<Loaded<T>>({ state: 'loading' });
  const first = useRef(load);
  useEffect(() => {
    let isGone = false;
    const settle = (next: Loaded<T>) => {
      if (!isGone) setResult(next);
    };
    first.current().then(
      (value) => settle({ state: 'ready', value }),
      () => settle({ state: 'failed' }),
    );
    return () => {
      isGone = true;
    };
  }, []);
  return result;
}
