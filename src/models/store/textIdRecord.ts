import type { JsonMap } from '@/core/jsonTypes';
import { type FieldTable, named, required, text } from './fields';
import { record } from './record';

const idsByKind = new Map<string, Map<string, number>>();

/** An integer that stands for a text id among the records of its kind, until the app ends. */
function localModelId(textId: string, kind: string): number {
  const ids = idsByKind.get(kind) ?? new Map<string, number>();
  idsByKind.set(kind, ids);
  const id = ids.get(textId) ?? ids.size + 1;
  ids.set(textId, id);
  return id;
}

/** A record whose "id" is a text at the site. The store finds it by that text. */
export function textIdRecord<T extends FieldTable>(
  name: string | { kind: string; typeName: string },
  table: T,
) {
  const type = record(name, { textId: required(named('id', text)), ...table });
  return Object.assign(type, {
    readId: (map: JsonMap): number => localModelId(String(map.id), type.kind),
  });
}
