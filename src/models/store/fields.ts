/*
 * A record is a table of fields. The table gives its type, its parser and its update in place: an
 * absent key keeps the value, null resets it, and a wrong type refuses the whole payload before
 * anything is changed. Only real exceptions are written by hand. An update that says nothing new
 * tells nobody. `registerNullable` gives the shared `Ref` of a record that may be missing;
 * `presentRef` does so for an optional field.
 */

import { getPayloadMap, isMap, type JsonMap } from '@/core/payload';
import { Ref } from '@/core/ref';
import type * as records from '../records';
import { dateTimeFromMillis, isTime } from '../times';
import { canTakeIn, isEmpty, recordOfKind, registerModelList, takeIn } from './modelService';
import type { StoreModel } from './storeModel';

/** How a field is read from its key in a payload. */
export interface Field<T> {
  /** Tells whether `read` will manage; nothing of a payload is taken in before all was accepted. */
  accepts(value: unknown, map: JsonMap, held: StoreModel | null): boolean;
  read(value: unknown, map: JsonMap, model: StoreModel): T;
  /** Makes the value for an absent or null key. Without it the key is required. */
  empty?: (() => T) | undefined;
  /** Reading costs and may never be needed, so it waits until somebody asks. */
  readsLate?: boolean;
  /** An update without the key clears the field too. */
  resetsWhenAbsent?: boolean;
  /** No update touches the field. */
  isFixed?: boolean;
  /** Nobody is told when only this changes: whoever needs it asks at the right time. */
  isQuiet?: boolean;
  /** The key in the payload, where it isn't the field's own name in snake case. */
  key?: string;
  /** Other keys that the site has for it. */
  otherKeys?: readonly string[];
}

/** A field made of plain values: `plainField((v) => typeof v === 'string', '')`. */
export function plainField<T>(accepts: (value: unknown) => boolean, empty: T): Field<T> {
  return { accepts, read: (value) => value as T, empty: () => empty };
}

const isText = (value: unknown) => typeof value === 'string';
const isNumber = (value: unknown) => typeof value === 'number';
const isFlag = (value: unknown) => typeof value === 'boolean';

export const text = plainField<string>(isText, '');
export const textOrNull = plainField<string | null>(isText, null);
export const int = plainField<number>(Number.isInteger, 0);
export const intOrNull = plainField<number | null>(Number.isInteger, null);
export const real = plainField<number>(isNumber, 0);
export const realOrNull = plainField<number | null>(isNumber, null);
export const flag = plainField<boolean>(isFlag, false);
export const flagOrTrue = plainField<boolean>(isFlag, true);

/** Takes any value, and keeps it as it was sent. */
export const anything = plainField<unknown>(() => true, null);

export const texts: Field<string[]> = {
  accepts: (value) => Array.isArray(value) && value.every(isText),
  read: (value) => [...(value as string[])],
  empty: () => [],
};

export const time: Field<Date> = {
  accepts: isTime,
  read: (value) => dateTimeFromMillis(value as number),
  empty: () => dateTimeFromMillis(null),
};

export const timeOrNull: Field<Date | null> = { ...time, empty: () => null };

/** A wire value that stands for something; one that isn't in the table gives `fallback`. */
export function choice<T>(values: Record<string | number, T>, fallback: T): Field<T> {
  return {
    accepts: (value) => isText(value) || isNumber(value),
    read: (value) =>
      (Object.hasOwn(values, value as string) ? values[value as string] : fallback) as T,
    empty: () => fallback,
  };
}

export const named = <F extends Field<unknown> | Link>(key: string, field: F): F => ({
  ...field,
  key,
});

/**
 * The field, which the site doesn't call the same everywhere: `alsoCalled(int, 'num')`. Its own key
 * counts where several come, then the first. `theme.tint` is the key "tint" in the map "theme".
 */
export const alsoCalled = <F extends Field<unknown> | Link>(field: F, ...keys: string[]): F => ({
  ...field,
  otherKeys: keys,
});

/** The field, read only when it is first asked for. */
export const readLate = <T>(
  field: Omit<Field<T>, 'read'> & { read: (value: unknown) => T },
): Field<T> => ({ ...field, readsLate: true });

/** The field, with its key required. */
export const required = <F extends Field<unknown> | Link>(field: F): F => ({
  ...field,
  // An empty list is read as undefined, which `empty` would have replaced.
  read: (...wire) => field.read(...wire) ?? field.empty?.(),
  empty: undefined,
});

/** The field, which an update without its key clears too. */
export const resetWhenAbsent = <F extends Field<unknown> | Link>(field: F): F => ({
  ...field,
  resetsWhenAbsent: true,
});

/** The field, which keeps what the record was made with. */
export const fixed = <F extends Field<unknown> | Link>(field: F): F => ({
  ...field,
  isFixed: true,
});

/** The field, whose changes nobody is told of. */
export const quiet = <F extends Field<unknown> | Link>(field: F): F => ({
  ...field,
  isQuiet: true,
});

export type Kind = keyof typeof records;

/** The record of a kind. */
type RecordOf<K extends Kind> = (typeof records)[K] extends new () => infer T ? T : never;

type Shape = 'one' | 'oneOrNull' | 'many';

/**
 * A field that holds other records. It only names their kind: what that means is looked up when
 * the field is used, since records refer to each other in circles.
 */
export interface Link<S extends Shape = Shape, K extends Kind = Kind> extends Field<unknown> {
  readonly shape: S;
  readonly kind?: K;
}

export const one = <K extends Kind>(kind: K): Link<'one', K> => {
  const type = recordOfKind(kind);
  return {
    shape: 'one',
    kind,
    accepts: (value) => canTakeIn(type(), value),
    read: (value) => takeIn(type(), value as JsonMap),
  };
};

export const oneOrNull = <K extends Kind>(kind: K): Link<'oneOrNull', K> => {
  const type = recordOfKind(kind);
  return {
    shape: 'oneOrNull',
    kind,
    accepts: (value) => isMap(value) && (isEmpty(value) || canTakeIn(type(), value)),
    read: (value) => (isEmpty(value as JsonMap) ? new Ref(null) : takeIn(type(), value as JsonMap)),
    empty: () => new Ref(null),
  };
};

/** A link to a record whose kind the payload tells; null for what isn't a map or can't be held. */
export const oneOfKind = <K extends Kind>(
  kindOf: (map: JsonMap, model: StoreModel | null) => K | null | undefined,
): Link<'oneOrNull', K> => {
  const links = new Map<K, Link<'oneOrNull', K>>();
  const linkFor = (map: JsonMap, model: StoreModel | null) => {
    const kind = kindOf(map, model);
    if (!kind) return null;
    const link = links.get(kind) ?? oneOrNull(kind);
    links.set(kind, link);
    return link;
  };
  return {
    shape: 'oneOrNull',
    accepts: (value, map, held) =>
      !isMap(value) || (linkFor(map, held)?.accepts(value, map, held) ?? true),
    read: (value, map, model) =>
      linkFor(map, model)?.read(getPayloadMap(value), map, model) ?? new Ref(null),
    empty: () => new Ref(null),
  };
};

export const many = <K extends Kind>(kind: K): Link<'many', K> => {
  const type = recordOfKind(kind);
  return {
    shape: 'many',
    kind,
    accepts: Array.isArray,
    // Most lists are empty, and like absent ones they are made when somebody asks for them.
    read: (value) =>
      (value as unknown[]).length > 0 ? registerModelList(type(), value) : undefined,
    empty: () => new Ref([]),
  };
};

export type FieldTable = Record<string, Field<unknown> | Link>;

export type ValuesOf<T extends FieldTable> = { -readonly [Name in keyof T]: ValueOf<T[Name]> };

type ValueOf<F> =
  F extends Link<'one', infer K>
    ? Ref<RecordOf<K>>
    : F extends Link<'oneOrNull', infer K>
      ? Ref<RecordOf<K> | null>
      : F extends Link<'many', infer K>
        ? Ref<Ref<RecordOf<K>>[]>
        : F extends Field<infer T>
          ? T
          : never;
