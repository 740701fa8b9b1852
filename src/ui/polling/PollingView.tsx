import { type ReactNode, useEffect, useRef } from 'react';
import { apiRequest } from '@/core/api';
import { HttpError } from '@/core/failures';
import type { JsonMap } from '@/core/jsonTypes';
import { onLifecycleChange } from '@/platform/lifecycle';

interface PollingProgress {
  payload: JsonMap;
  /** From 0 to 1; null while the site can't tell. */
  value: number | null;
}

interface PollingViewProps {
  /** Empty asks nothing. */
  path: string;
  interval: number;
  onProgress?: (progress: PollingProgress) => void;
  onComplete: (payload: JsonMap) => void;
  /** The site has failed, or refuses to tell: then the payload is empty. */
  onError?: (payload: JsonMap) => void;
  children?: ReactNode;
}

/** Asks the site again and again how something is coming along, until it has an end. */
export function PollingView({ path, interval, children, ...callbacks }: PollingViewProps) {
  const latest = useRef(callbacks);
  useEffect(() => {
    latest.current = callbacks;
  });
  useEffect(() => {
    if (path === '') return;
    return poll(path, interval, {
      onProgress: (progress) => latest.current.onProgress?.(progress),
      onComplete: (payload) => latest.current.onComplete(payload),
      onError: (payload) => latest.current.onError?.(payload),
    });
  }, [path, interval]);
  return children;
}

/** The site counts up to 1 or up to 100. */
function shareOf(progress: unknown): number | null {
  if (typeof progress !== 'number') return null;
  return progress > 1 ? progress / 100 : progress;
}

type Callbacks = Required<Pick<PollingViewProps, 'onProgress' | 'onComplete' | 'onError'>>;

/** It is no longer there, or no longer ours. */
const isRefusal = (error: unknown) =>
  error instanceof HttpError && [403, 404].includes(error.response?.status ?? 0);

/** One request at a time; one that gets lost is sent again at the next tick. Returns what ends it. */
export function poll(path: string, interval: number, callbacks: Callbacks): () => void {
  let asking = false;
  let ended = false;
  const end = () => {
    ended = true;
    clearInterval(timer);
    stopListening();
  };

  const tick = async () => {
    if (asking) return;
    asking = true;
    const payload = await apiRequest(path).catch((error) => {
      if (!isRefusal(error) || ended) return null;
      end();
      callbacks.onError({});
      return null;
    });
    asking = false;
    if (ended || !payload) return;
    if (payload.status === 'progress') {
      callbacks.onProgress({ payload, value: shareOf(payload.progress) });
    } else if (payload.status === 'complete' || payload.status === 'error') {
      end();
      if (payload.status === 'complete') callbacks.onComplete(payload);
      else callbacks.onError(payload);
    }
  };

  const timer = setInterval(() => void tick(), interval);
  // A phone stops the clock while the app is away, which is when most things come to their end.
  const stopListening = onLifecycleChange((state) => state === 'resumed' && void tick());
  void tick();
  return end;
}
