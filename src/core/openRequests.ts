import { sleep } from './async';

const open = new Set<Promise<unknown>>();

/** Counts a request among those that wait for their answer. */
export function countAsOpen<Answer>(request: Promise<Answer>): Promise<Answer> {
  const end = () => open.delete(request);
  open.add(request);
  request.then(end, end);
  return request;
}

/** Resolves once all requests sent until now are answered and taken in; null where none is open. */
export const earlierAnswers = (): Promise<void> | null =>
  open.size > 0 ? Promise.allSettled(open).then(() => sleep(0)) : null;
