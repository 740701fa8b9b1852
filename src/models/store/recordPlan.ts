import { isMap, type JsonMap } from '@/core/jsonTypes';
import { Ref } from '@/core/ref';
import type { Field, FieldTable } from './fields';

export interface PlannedField {
  readonly name: string;
  readonly key: string;
  readonly field: Field<unknown>;
  /** Its place among the values of a record. */
  readonly index: number;
  /** Another field that reads the same key. */
  readonly next: PlannedField | undefined;
}

/** A value of a payload that is read when somebody first asks for its field. */
export class LateValue {
  private result: unknown;
  private isRead = false;

  constructor(
    private readonly source: unknown,
    private readonly field: Field<unknown>,
  ) {}

  read(): unknown {
    if (!this.isRead) this.result = (this.field.read as (source: unknown) => unknown)(this.source);
    this.isRead = true;
    return this.result;
  }

  /**
   * Whether both were read from the same JSON. Never true once it was read into a `Ref`, which may
   * have changed since.
   */
  saysSameAs({ source }: LateValue): boolean {
    return !(this.result instanceof Ref) && isSameJson(this.source, source);
  }
}

function isSameJson(one: unknown, other: unknown): boolean {
  if (one === other) return true;
  if (typeof one !== 'object' || typeof other !== 'object' || !one || !other) return false;
  const entries = Object.entries(one);
  return (
    entries.length === Object.keys(other).length &&
    entries.every(([key, value]) => isSameJson(value, (other as JsonMap)[key]))
  );
}

/** A table of fields, laid out so that thousands of maps can be read with it at once. */
export class RecordPlan {
  readonly fields: readonly PlannedField[];
  readonly byKey = new Map<string, PlannedField>();
  readonly required: readonly PlannedField[];
  readonly resetWhenAbsent: readonly PlannedField[];
  /**
   * The values that a new record begins with. Undefined stands for an object that is made when it
   * is first asked for: most payloads leave most fields alone, and most of those are never looked
   * at.
   */
  readonly blank: readonly unknown[];
  private readonly otherKeys: readonly { key: string; paths: readonly string[][] }[];

  constructor(table: FieldTable) {
    this.fields = Object.entries(table).map(([name, field], index) => {
      const key = field.key ?? snakeCase(name);
      const next = this.byKey.get(key);
      const planned = { name, key, field: field as Field<unknown>, index, next };
      this.byKey.set(key, planned);
      return planned;
    });
    this.required = this.fields.filter(({ field }) => !field.empty);
    this.resetWhenAbsent = this.fields.filter(({ field }) => field.resetsWhenAbsent);
    this.blank = this.fields.map(({ field }) => {
      const value = field.empty?.();
      return typeof value === 'object' && value !== null ? undefined : value;
    });
    this.otherKeys = this.fields.flatMap(({ key, field: { otherKeys } }) =>
      otherKeys ? { key, paths: otherKeys.map((path) => path.split('.')) } : [],
    );
  }

  /** The map with every value under the key that the table knows, whatever the site called it. */
  inOwnWords(map: JsonMap): JsonMap {
    let own = map;
    for (const { key, paths } of this.otherKeys) {
      if (map[key] !== undefined) continue;
      const value = firstValue(map, paths);
      if (value === undefined) continue;
      if (own === map) own = { ...map };
      own[key] = value;
    }
    return own;
  }

  /** Gives a record's prototype a property for each field. */
  addPropertiesTo(prototype: { readonly fieldValues: unknown[] }): void {
    for (const { name, field, index } of this.fields) {
      Object.defineProperty(prototype, name, {
        enumerable: true,
        configurable: true,
        get(this: typeof prototype) {
          const value = this.fieldValues[index];
          if (value instanceof LateValue) return value.read();
          if (value !== undefined) return value;
          const empty = field.empty?.();
          this.fieldValues[index] = empty;
          return empty;
        },
        set(this: typeof prototype, value: unknown) {
          this.fieldValues[index] = value;
        },
      });
    }
  }
}

function firstValue(map: JsonMap, paths: readonly string[][]): unknown {
  for (const path of paths) {
    let value: unknown = map;
    for (const key of path) value = isMap(value) ? value[key] : undefined;
    if (value !== undefined) return value;
  }
  return undefined;
}

const snakeCase = (name: string) => name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);
