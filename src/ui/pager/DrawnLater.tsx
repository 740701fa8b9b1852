import { type ReactNode, startTransition, useEffect, useState } from 'react';
import { useBeganInView } from './PagerPage';

/**
 * Draws its content a moment after the page around it, since small parts hold up a swipe less than
 * a whole page. A page that was in view from the start is drawn in one go.
 */
export function DrawnLater({ children }: { children: ReactNode }): ReactNode {
  const [isDue, setDue] = useState(useBeganInView());
  useEffect(() => startTransition(() => setDue(true)), []);
  return isDue && children;
}
