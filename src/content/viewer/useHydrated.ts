import { useEffect, useReducer, useState } from 'react';
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import type { Ref } from '@/core/ref';
import { getService } from '@/core/services';
import { ModelService, registerModelNullable } from '@/models/store/modelService';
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

function modelOf(record: RecordClass, data: unknown): Ref<StoreModel> | null {
  if (!isMap(data)) return null;
  let model = takenIn.get(data);
  if (model === undefined) {
    model = takeIn(record, data);
    takenIn.set(data, model);
  }
  return model;
}

function takeIn(record: RecordClass, data: JsonMap): Ref<StoreModel> | null {
  try {
    const store = getService(ModelService);
    return store.whileDrawing(() => registerModelNullable(record, data));
  } catch (error) {
    logger.severe('Skipped an answer that does not parse.', error);
    return null;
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
  const isMissing = data === undefined;

  useEffect(() => {
    if (!isMissing) return;
    let isWanted = true;
    hydration.hydrate(type, source).then(
      () => isWanted && redraw(),
      () => isWanted && setFailedSource(source),
    );
    return () => {
      isWanted = false;
    };
  }, [hydration, type, source, isMissing]);

  return {
    isMissing,
    hasFailed: isMissing && failedSource === source,
    model: modelOf(record, data) as Ref<T> | null,
  };
}
