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

/** A value of a payload that waits for somebody to ask for its field. */
export class Unread {
  constructor(
    private readonly value: unknown,
    private readonly field: Field<unknown>,
  ) {}

  read(): unknown {
    return (this.field.read as (value: unknown) => unknown)(this.value);
  }
}

/** A table of fields, laid out so that thousands of maps can be read with it at once. */
export class RecordPlan {
  readonly fields: readonly PlannedField[];
  readonly byKey = new Map<string, PlannedField>();
  readonly required: readonly PlannedField[];
  readonly resetWhenAbsent: readonly PlannedField[];
  /**
   * What a record begins with. Undefined stands for an object, which is made when it is first asked
   * for: most payloads leave most fields alone, and most of those are never looked at.
   */
  readonly blank: readonly unknown[];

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
  }

  /** Gives a record's prototype a property for each field. */
  addPropertiesTo(prototype: { readonly fieldValues: unknown[] }): void {
    for (const { name, field, index } of this.fields) {
      Object.defineProperty(prototype, name, {
        enumerable: true,
        configurable: true,
        get(this: typeof prototype) {
          const value = this.fieldValues[index];
          if (value !== undefined && !(value instanceof Unread)) return value;
          const read = value ? value.read() : field.empty?.();
          this.fieldValues[index] = read;
          return read;
        },
        set(this: typeof prototype, value: unknown) {
          this.fieldValues[index] = value;
        },
      });
    }
  }
}

const snakeCase = (name: string) => name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);
