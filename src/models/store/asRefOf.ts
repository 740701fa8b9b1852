import type { Ref } from '@/core/ref';
import type { StoreModel } from './storeModel';

/** An optional field's `Ref`, where it holds a record; null where it holds none. */
export function presentRef<T extends StoreModel>(ref: Ref<T | null>): Ref<T> | null {
  return ref.value === null ? null : (ref as Ref<T>);
}

/** The same `Ref`, typed for the record that it holds; null when it holds another one or none. */
export function asRefOf<T extends StoreModel>(
  type: abstract new () => T,
  ref: Ref<unknown>,
): Ref<T> | null {
  return ref.value instanceof type ? (ref as Ref<T>) : null;
}
