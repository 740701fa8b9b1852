import { useLayoutEffect, useReducer, useState } from 'react';
import { isMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import type { Ref } from '@/core/ref';
import { registerModelNullable } from '@/models/store/modelService';
import type { RecordClass, StoreModel } from '@/models/store/storeModel';
import type { ContentHydrationStore } from '../document/HydrationStore';
import type { ContentHydrationType } from '../document/vocabulary';

const logger = new AppLogger('ContentViewer');

interface Hydrated<T> {
  /** The answer is on its way, or could not be had. */
  isMissing: boolean;
  hasFailed: boolean;
  /** Null where there is no such thing. */
  model: Ref<T> | null;
}

/** Each answer goes into the store once: later it may be older than what the store knows. */
const takenIn = new WeakMap<object, Ref<StoreModel> | null>();

function takeIn(record: RecordClass, data: object): void {
  try {
    const ref = registerModelNullable(record, data);
    takenIn.set(data, ref.peek() ? (ref as Ref<StoreModel>) : null);
  } catch (error) {
    logger.severe('Skipped an answer that does not parse.', error);
    takenIn.set(data, null);
  }
}

/** What a node refers to, as the shared record. */
export function useHydrated<T extends StoreModel>(
  hydration: ContentHydrationStore,
  type: ContentHydrationType,
  source: string,
  record: RecordClass<T>,
): Hydrated<T> {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const [failedSource, setFailedSource] = useState<string>();
  const data = hydration.peek(type, source);
  const model = isMap(data) ? takenIn.get(data) : null;
  const isMissing = data === undefined || model === undefined;

  // The store tells everybody of what it takes in, and nobody may be told while views are drawn.
  useLayoutEffect(() => {
    if (!isMissing) return;
    if (isMap(data)) {
      takeIn(record, data);
      redraw();
      return;
    }
    let isWanted = true;
    hydration.hydrate(type, source).then(
      () => isWanted && redraw(),
      () => isWanted && setFailedSource(source),
    );
    return () => {
      isWanted = false;
    };
  }, [hydration, type, source, record, data, isMissing]);

  return {
    isMissing,
    hasFailed: isMissing && failedSource === source,
    model: (model ?? null) as Ref<T> | null,
  };
}
