// biome-ignore-all lint/complexity/noThisInStatic: a static works on the record that inherits it
import type { JsonMap } from '@/core/jsonTypes';
import type { Field } from './fields';

/** A payload holds something that a record can't be made from. Names the field, never its value. */
export class RecordError extends TypeError {
  override name = 'RecordError';
}

export interface PlannedField {
  readonly name: string;
  readonly key: string;
  readonly field: Field<unknown>;
}

/** The class of a record, as the store and the links between records use it. */
export interface RecordClass<T extends StoreModel = StoreModel> {
  new (): T;
  readonly kind: string;
  readonly typeName: string;
  readonly plan: readonly PlannedField[];
  modelIdOf(map: JsonMap): string | null;
  readId(map: JsonMap): number;
  check(map: JsonMap, held: StoreModel | null): void;
}

/** The base of every record. Made by `fromJson` or by the store, never by `new`. */
export abstract class StoreModel {
  /** What tells this record from the others; unique in the app. */
  static readonly kind: string;
  /** What the site calls it, for example in a request about it. */
  static readonly typeName: string;
  static readonly plan: readonly PlannedField[];

  readonly id: number = 0;

  get typeName(): string {
    return (this.constructor as RecordClass).typeName;
  }

  /** What tells two records of a kind apart in the store; nothing for one that isn't kept there. */
  static modelIdOf(map: JsonMap): string | null {
    return map.id == null ? null : String(map.id);
  }

  static readId(map: JsonMap): number {
    if (!Number.isInteger(map.id)) throw new RecordError(`${this.kind} needs an id.`);
    return map.id as number;
  }

  /** Throws unless all of the map can be read, for a new record or for the one `held`. */
  static check(map: JsonMap, held: StoreModel | null): void {
    if (!held) this.readId(map);
    for (const { name, key, field } of this.plan) {
      const value = map[key];
      if (held && (value === undefined || field.isFixed)) continue;
      const fits = value == null ? field.empty !== undefined : field.accepts(value, map, held);
      if (!fits) throw new RecordError(`${this.kind}.${name} can't be read from ${typeOf(value)}.`);
    }
  }

  /** Sets the fields from a map that was checked. */
  takeIn(map: JsonMap, isNew: boolean): void {
    const values = this as unknown as Record<string, unknown>;
    if (isNew) values.id = (this.constructor as RecordClass).readId(map);
    for (const { name, key, field } of (this.constructor as RecordClass).plan) {
      const value = map[key];
      if (!isNew && (field.isFixed || (value === undefined && !field.resetsWhenAbsent))) continue;
      values[name] = value == null ? field.empty?.() : field.read(value, map, this);
    }
    this.refreshDerived(map);
  }

  /** Works out what depends on several keys at once, after parsing and after every update. */
  protected refreshDerived(_map: JsonMap): void {}
}

function typeOf(value: unknown): string {
  if (value == null) return 'nothing';
  return Array.isArray(value) ? 'a list' : `a ${typeof value}`;
}
