import { type ReactNode, startTransition, useEffect, useState } from 'react';

/** Draws its content once what stands around it is there: parts hold up a swipe less than a whole. */
export function DrawnLater({ children }: { children: ReactNode }): ReactNode {
  const [isDue, setDue] = useState(false);
  useEffect(() => startTransition(() => setDue(true)), []);
  return isDue && children;
}
