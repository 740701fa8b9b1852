import { useState } from 'react';

/** Whether somebody wants to see what is hidden from them as its author is blocked. It ends with the block. */
export function useLookBehindBlock(isBlocked: boolean): [isWanted: boolean, want: () => void] {
  const [isWanted, setWanted] = useState(false);
  if (isWanted && !isBlocked) setWanted(false);
  return [isWanted && isBlocked, () => setWanted(true)];
}
