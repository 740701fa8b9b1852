// biome-ignore-all lint/complexity/noThisInStatic: a static works on the record that inherits it
/**
 * A record is what the site says about one thing: a user, a game, a post. It is declared as a
 * table of fields, and the table gives its type, its parser and its update in place:
 *
 *     export class Game extends record('Game', {
 *       title: text,
 *       followerCount: int,
 *       publishedOn: timeOrNull,
 *       developer: one('User'),
 *       community: oneOrNull('Community'),
 *     }) {
 *       get isPublished() {
 *         return this.publishedOn !== null;
 *       }
 *     }
 *
 * - A field's key in a payload is its name in snake case (`follower_count`); `named('leadStr', text)`
 *   says another one, and `alsoCalled(int, 'num')` what the site calls it elsewhere. `fields.ts` has
 *   the kinds of fields, and is the place for one that is missing.
 * - The first argument is the record's kind. Where the site calls it something else, say both:
 *   `record({ kind: 'PostCommunity', typeName: 'Community' }, {…})`.
 * - Other records are named by their kind, so record files never import each other for their
 *   fields. A field holds the shared `Ref` that every other holder has.
 * - Export the class from `../records.ts`. That is all: it gives the kind its type and its place in
 *   the store, and the test over every table includes it.
 * - What can be derived is a getter. What depends on several keys of the same payload is worked out
 *   in `refreshDerived(map)`, which runs after parsing and after every update.
 *
 * `Game.register(value)`, `.registerNullable(value)` and `.registerList(value)` take a value of a
 * payload into the store and return the shared `Ref`. An update leaves alone what the map doesn't
 * mention, resets what it gives as null, and changes nothing when one value has a wrong type.
 */
import type { JsonMap } from '@/core/jsonTypes';
import type { Ref } from '@/core/ref';
import type { FieldTable, ValuesOf } from './fields';
import { registerModel, registerModelList, registerModelNullable } from './modelService';
import { RecordPlan } from './recordPlan';
import { type RecordClass, StoreModel } from './storeModel';

abstract class StoredRecord extends StoreModel {
  static register<T extends StoreModel>(this: RecordClass<T>, value: unknown): Ref<T> {
    return registerModel(this, value);
  }

  /** Null for a value that is null or an empty map. */
  static registerNullable<T extends StoreModel>(
    this: RecordClass<T>,
    value: unknown,
  ): Ref<T> | null {
    return registerModelNullable(this, value);
  }

  /** Skips and logs the entries that are no such record. */
  static registerList<T extends StoreModel>(this: RecordClass<T>, value: unknown): Ref<Ref<T>[]> {
    return registerModelList(this, value);
  }

  /** A record of its own, which the store doesn't know. */
  static fromJson<T extends StoreModel>(this: RecordClass<T>, map: JsonMap): T {
    this.check(map, null);
    const model = new this();
    model.takeIn(map, true);
    return model;
  }

  static assignJson<T extends StoreModel>(this: RecordClass<T>, model: T, map: JsonMap): T {
    this.check(map, model);
    model.takeIn(map, false);
    return model;
  }
}

/** The class that a table of fields makes, for a record to extend. */
export function record<T extends FieldTable>(
  name: string | { kind: string; typeName: string },
  table: T,
) {
  const { kind, typeName } = typeof name === 'string' ? { kind: name, typeName: name } : name;
  let plan: RecordPlan | undefined;
  class TableRecord extends StoredRecord {
    static override readonly kind = kind;
    static override readonly typeName = typeName;
    /** Made for the first record: the app starts with many tables and few records. */
    static override get plan(): RecordPlan {
      if (!plan) {
        plan = new RecordPlan(table);
        plan.addPropertiesTo(TableRecord.prototype);
      }
      return plan;
    }
  }
  return TableRecord as unknown as Omit<typeof StoredRecord, 'prototype'> &
    (new () => StoreModel & ValuesOf<T>);
}
