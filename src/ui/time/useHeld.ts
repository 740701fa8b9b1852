import { useEffect, useState } from 'react';

/** True once something has been true for so long; most troubles are over before that. */
export function useHeld(isTrue: boolean, ms: number): boolean {
  const [isHeld, setHeld] = useState(false);
  useEffect(() => {
    if (!isTrue) return setHeld(false);
    const timer = setTimeout(() => setHeld(true), ms);
    return () => clearTimeout(timer);
  }, [isTrue, ms]);
  return isTrue && isHeld;
}
