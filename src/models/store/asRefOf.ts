import type { Ref } from '@/core/ref';
import type { StoreModel } from './storeModel';

/** The same `Ref`, typed for the record that it holds; null when it holds another one or none. */
export function asRefOf<T extends StoreModel>(
  type: abstract new () => T,
  ref: Ref<unknown>,
): Ref<T> | null {
  return ref.value instanceof type ? (ref as Ref<T>) : null;
}
