import { useEffect, useState } from 'react';
import { Computed } from '@/core/reactions';
import { useRefValue } from './ReactiveBuilder';

/**
 * Draws again only when a plain value that is worked out from `Ref`s becomes another one: for many
 * views that read the same, of which few change. `read` stays what it is at first.
 */
export function useComputed<T extends boolean | number | string | null>(read: () => T): T {
  const [computed] = useState(() => new Computed(read));
  useEffect(() => () => computed.dispose(), [computed]);
  return useRefValue(computed);
}
