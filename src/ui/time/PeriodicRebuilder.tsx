import type { ReactNode } from 'react';
import { usePeriodicRedraw } from './liveTime';

interface PeriodicRebuilderProps {
  builder: () => ReactNode;
  /** In milliseconds; 0 leaves the redrawing to others. */
  period: number;
}

/**
 * Draws what depends on the time again in every period.
 * @public
 */
export function PeriodicRebuilder({ builder, period }: PeriodicRebuilderProps): ReactNode {
  usePeriodicRedraw(period);
  return builder();
}
