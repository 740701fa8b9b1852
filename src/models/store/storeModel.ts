// biome-ignore-all lint/complexity/noThisInStatic: a static works on the record that inherits it
import type { JsonMap } from '@/core/jsonTypes';
import { Ref } from '@/core/ref';
import { LateValue, type RecordPlan } from './recordPlan';

/** A payload holds something that a record can't be made from. Names the field, never its value. */
export class RecordError extends TypeError {
  override name = 'RecordError';
}

export type ModelId = number | string;

/** An id is the same whether it comes as a number or as its text. */
export function modelIdFrom(value: unknown): ModelId | null {
  if (typeof value === 'number') return value;
  if (value == null) return null;
  const text = String(value);
  return /^[1-9]\d{0,14}$/.test(text) ? Number(text) : text;
}

/** The class of a record, as the store and the links between records use it. */
export interface RecordClass<T extends StoreModel = StoreModel> {
  new (): T;
  readonly kind: string;
  readonly typeName: string;
  readonly plan: RecordPlan;
  modelIdOf(map: JsonMap): ModelId | null;
  readId(map: JsonMap): number;
  check(map: JsonMap, held: StoreModel | null): void;
}

/** The base of every record. Made by `fromJson` or by the store, never by `new`. */
export abstract class StoreModel {
  /** The name of this kind of record; unique in the app. */
  static readonly kind: string;
  /** The site's name for this kind of record, for example in a request about it. */
  static readonly typeName: string;
  static readonly plan: RecordPlan;

  readonly id: number = 0;
  /** The values of the table's fields, in its order: the fields are views of it. */
  readonly fieldValues: unknown[] = classOf(this).plan.blank.slice();

  get typeName(): string {
    return classOf(this).typeName;
  }

  /** The id that the store keeps a record under; null for one that isn't kept there. */
  static modelIdOf(map: JsonMap): ModelId | null {
    return modelIdFrom(map.id);
  }

  static readId(map: JsonMap): number {
    if (!Number.isInteger(map.id)) throw new RecordError(`${this.kind} needs an id.`);
    return map.id as number;
  }

  /** Throws unless all of the map can be read, for a new record or for the one `held`. */
  static check(payload: JsonMap, held: StoreModel | null): void {
    const map = this.plan.inOwnWords(payload);
    if (!held) {
      this.readId(map);
      for (const planned of this.plan.required) {
        if (map[planned.key] == null) this.refuse(planned, null);
      }
    }
    for (const key in map) {
      const value = map[key];
      if (value === undefined) continue;
      for (let planned = this.plan.byKey.get(key); planned; planned = planned.next) {
        const { accepts, empty, isFixed } = planned.field;
        if (held && isFixed) continue;
        if (value === null ? !empty : !accepts(value, map, held)) this.refuse(planned, value);
      }
    }
  }

  private static refuse({ name }: { name: string }, value: unknown): never {
    throw new RecordError(`${this.kind}.${name} can't be read from ${typeOf(value)}.`);
  }

  /** Sets the fields from a map that was checked. False: it says what the record held already. */
  takeIn(payload: JsonMap, isNew: boolean): boolean {
    const type = classOf(this);
    const { plan } = type;
    const map = plan.inOwnWords(payload);
    const { fieldValues } = this;
    let hasChanged = false;
    const set = (index: number, value: unknown) => {
      if (isSame(fieldValues[index], value)) return;
      fieldValues[index] = value;
      hasChanged = true;
    };
    if (isNew) (this as { id: number }).id = type.readId(map);
    for (const { index, key } of plan.resetWhenAbsent) {
      if (map[key] === undefined) set(index, plan.blank[index]);
    }
    for (const key in map) {
      const value = map[key];
      if (value === undefined) continue;
      for (let planned = plan.byKey.get(key); planned; planned = planned.next) {
        const { index, field } = planned;
        if (!isNew && field.isFixed) continue;
        if (value === null) set(index, plan.blank[index]);
        else if (field.readsLate) set(index, new LateValue(value, field));
        else if (field.isQuiet) fieldValues[index] = field.read(value, map, this);
        else set(index, field.read(value, map, this));
      }
    }
    this.refreshDerived(map);
    return hasChanged;
  }

  /** Works out what depends on several keys at once, after parsing and after every update. */
  protected refreshDerived(_map: JsonMap): void {}
}

/**
 * Whether a field's new value says the same as its present one. Undefined is an object still to be
 * made.
 */
function isSame(held: unknown, value: unknown): boolean {
  if (held === value) return true;
  if (value === undefined) return isNothing(held instanceof Ref ? held.peek() : held);
  if (held instanceof Date) return value instanceof Date && held.getTime() === value.getTime();
  if (held instanceof LateValue) return value instanceof LateValue && held.saysSameAs(value);
  if (held instanceof Ref && value instanceof Ref) return isSameList(held.peek(), value.peek());
  return isSameList(held, value);
}

const isNothing = (held: unknown): boolean =>
  held === null || (Array.isArray(held) && held.length === 0);

/** A list is made anew for every payload: what is in it tells whether it is another one. */
const isSameList = (held: unknown, value: unknown): boolean =>
  Array.isArray(held) &&
  Array.isArray(value) &&
  held.length === value.length &&
  held.every((entry, i) => entry === value[i]);

const classOf = (model: StoreModel) => model.constructor as RecordClass;

export const kindOf = (model: StoreModel): string => classOf(model).kind;

function typeOf(value: unknown): string {
  if (value === null) return 'nothing';
  return Array.isArray(value) ? 'a list' : `a ${typeof value}`;
}
