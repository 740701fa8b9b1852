import { isMap, type JsonMap } from '@/core/jsonTypes';
import { Ref } from '@/core/ref';
import type { Field, FieldTable } from './fields';
import { isEmpty } from './modelService';
import { record } from './record';
import { RecordError } from './storeModel';

/** A record that only its holder knows. It may have no id, and every payload makes a new one. */
export function localRecord<T extends FieldTable>(name: string, table: T) {
  return Object.assign(record(name, table), {
    modelIdOf: (): string | null => null,
    readId: (map: JsonMap): number => (Number.isInteger(map.id) ? (map.id as number) : 0),
  });
}

/** A field that holds a list of such records. */
export const localList = <T>(
  read: (entries: readonly unknown[]) => Ref<T>[],
): Field<Ref<Ref<T>[]>> => ({
  accepts: Array.isArray,
  read: (value) => new Ref(read(value as unknown[])),
  empty: () => new Ref([]),
});

/** Each entry in a `Ref` of its own, up to the first one that doesn't parse. */
export function readUntilBad<T>(entries: readonly unknown[], parse: (map: JsonMap) => T): Ref<T>[] {
  const refs: Ref<T>[] = [];
  try {
    for (const entry of entries) {
      if (!isMap(entry)) throw new RecordError('An entry is no map.');
      refs.push(new Ref(parse(entry)));
    }
  } catch {
    // The entries before the bad one are kept.
  }
  return refs;
}

export const isFilledMap = (value: unknown): value is JsonMap => isMap(value) && !isEmpty(value);
