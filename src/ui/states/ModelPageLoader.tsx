/*
 * Finds the model for a page and hands it to the builder. A given or already stored model is drawn
 * at once without a fetch; otherwise a loading page stands in until the fetch fills the ref. A
 * failure goes to the error controller, whose retry runs the same load again.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { ErrorController } from '@/core/errors';
import { Ref } from '@/core/ref';
import { findRef, type StoreModel } from '@/models';
import type { RecordClass } from '@/models/store/storeModel';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { LoadingPage } from './LoadingPage';
import { LoadStateBuilder } from './LoadStateBuilder';

interface ModelPageLoaderProps<Model extends StoreModel> {
  type: RecordClass<Model>;
  id?: string | number | null;
  /** The model itself, where whoever opened the page had it. */
  known?: Ref<Model> | null;
  fetch: () => Promise<Ref<Model>>;
  builder: (model: Ref<Model>, errors: ErrorController) => ReactNode;
}

/** Gets hold of the model that a page shows: as it was given, as it is known, or from the site. */
export function ModelPageLoader<Model extends StoreModel>(props: ModelPageLoaderProps<Model>) {
  // Made once, so later changes to type, id, known or fetch have no effect while this stays
  // mounted; the builder is read anew on each draw.
  const [loader] = useState(() => new ModelLoader(props));
  useEffect(() => {
    if (!loader.model.peek()) void loader.load();
  }, [loader]);
  const model = useRefValue(loader.model);
  return (
    <LoadStateBuilder
      controller={loader.errors}
      builder={() => (model ? props.builder(model, loader.errors) : <LoadingPage />)}
    />
  );
}

class ModelLoader<Model extends StoreModel> {
  readonly model: Ref<Ref<Model> | null>;
  readonly errors = new ErrorController(() => this.load());
  private loads = 0;

  constructor(private readonly wanted: ModelPageLoaderProps<Model>) {
    const { type, id, known } = wanted;
    this.model = new Ref(known ?? (id ? findRef(type, id) : null));
  }

  async load(): Promise<void> {
    // Only the latest load may report: if load 2 starts before load 1 ends, the result or error of
    // load 1 is dropped.
    const load = ++this.loads;
    try {
      const model = await this.wanted.fetch();
      if (load === this.loads) this.model.set(model);
    } catch (error) {
      if (load === this.loads) this.errors.setFromError(error);
    }
  }
}
