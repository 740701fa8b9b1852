import { useEffect, useMemo, useReducer, useState } from 'react';
import { isMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import type { Ref } from '@/core/ref';
import { getService } from '@/core/services';
import { isEmpty, ModelService } from '@/models/store/modelService';
import type { RecordClass, StoreModel } from '@/models/store/storeModel';
import { ConnectivityService } from '@/services/device/ConnectivityService';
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

/** An answer updates the store when it comes: later it may be older than what the store knows. */
const updated = new WeakSet<object>();

function updateFrom(record: RecordClass, answer: unknown): void {
  if (!isMap(answer) || updated.has(answer)) return;
  updated.add(answer);
  getService(ModelService).registerList(record, [answer]);
}

function modelOf<T extends StoreModel>(record: RecordClass<T>, data: unknown): Ref<T> | null {
  if (!isMap(data) || isEmpty(data)) return null;
  try {
    return getService(ModelService).fillIn(record, data);
  } catch (error) {
    logger.severe('Skipped an answer that does not parse.', error);
    return null;
  }
}

/** The record that a node refers to, shared with all other views of it. */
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
  const hasFailed = isMissing && failedSource === source;

  useEffect(() => {
    if (!isMissing) return;
    if (hasFailed) {
      return ConnectivityService.instance.whenBackOnline(() => setFailedSource(undefined));
    }
    let isWanted = true;
    hydration.hydrate(type, source).then(
      (answer) => {
        if (!isWanted) return;
        updateFrom(record, answer);
        redraw();
      },
      () => isWanted && setFailedSource(source),
    );
    return () => {
      isWanted = false;
    };
  }, [hydration, type, source, record, isMissing, hasFailed]);

  // Keeps the record while it is drawn: after a sign-out it must not come back into the store.
  const model = useMemo(() => modelOf(record, data), [record, data]);
  return { isMissing, hasFailed, model };
}
