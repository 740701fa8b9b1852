import { type ReactNode, startTransition, useEffect, useState } from 'react';
import { useBeganInView } from './PagerPage';

/**
 * Draws its content once what stands around it is there: parts hold up a swipe less than a whole.
 * A page that is looked at from the beginning holds up none, so it comes as a whole.
 */
export function DrawnLater({ children }: { children: ReactNode }): ReactNode {
  const [isDue, setDue] = useState(useBeganInView());
  useEffect(() => startTransition(() => setDue(true)), []);
  return isDue && children;
}
