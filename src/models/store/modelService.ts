import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import { AppService, getService } from '@/core/services';
import { type RecordClass, RecordError, type StoreModel } from './storeModel';

const logger = new AppLogger('ModelService');

let recordsByKind: Readonly<Record<string, RecordClass>> = {};

/** Tells the store what the kinds that records name each other by stand for. */
export function provideRecords(records: Readonly<Record<string, RecordClass>>): void {
  recordsByKind = records;
}

export function recordOfKind(kind: string): RecordClass {
  const type = recordsByKind[kind];
  if (!type) throw new Error(`No record of the kind ${kind}: import records from '@/models'.`);
  return type;
}

/**
 * The model store: one shared `Ref` for each thing that the site ever told of. A payload updates
 * the record behind it in place, so that every holder sees the same.
 */
export class ModelService extends AppService {
  static override readonly serviceName = 'ModelService';

  readonly models = new Map<string, Ref<StoreModel>>();

  private readonly changed = new Set<Ref<StoreModel>>();
  private depth = 0;

  /** A kind is part of the key, since the site gives some of them the same name and ids. */
  keyFor(type: RecordClass, id: string | null): string | null {
    return id === null ? null : `${type.kind}:${id}`;
  }

  register<T extends StoreModel>(type: RecordClass<T>, map: JsonMap): Ref<T> {
    if (type.modelIdOf(map) === null) {
      const message = 'Tried registering a non-nullable model without a valid ID.';
      logger.severe(message, new RecordError(message), { typename: type.typeName });
    }
    return this.registerNullable(type, map);
  }

  registerNullable<T extends StoreModel>(type: RecordClass<T>, map: JsonMap): Ref<T> {
    return this.inOneGo(() => {
      if (!this.holderOf(type, map)) type.check(map, null);
      return this.takeIn(type, map);
    });
  }

  /** Skips what is no record, so that one bad entry never empties a list. */
  registerList<T extends StoreModel>(type: RecordClass<T>, list: readonly unknown[]): Ref<T>[] {
    return this.inOneGo(() => {
      const refs: Ref<T>[] = [];
      for (const entry of list) {
        if (!isMap(entry) || isEmpty(entry)) continue;
        try {
          refs.push(this.registerNullable(type, entry));
        } catch (error) {
          logger.severe('Skipped a list entry that does not parse.', error, { kind: type.kind });
        }
      }
      return refs;
    });
  }

  /** Takes in a map that is known to parse, if it makes a new record. */
  takeIn<T extends StoreModel>(type: RecordClass<T>, map: JsonMap): Ref<T> {
    const held = this.holderOf(type, map);
    if (held) return this.refresh(type, held, map);

    const model = new type();
    const ref = new Ref(model);
    const key = this.keyFor(type, type.modelIdOf(map));
    // Before its fields are read, since what it holds may refer back to it.
    if (key !== null) this.models.set(key, ref as unknown as Ref<StoreModel>);
    model.takeIn(map, true);
    return ref;
  }

  find<T extends StoreModel>(type: RecordClass<T>, id: unknown): Ref<T> | null {
    const key = this.keyFor(type, id == null ? null : String(id));
    return ((key && this.models.get(key)) as Ref<T> | undefined) ?? null;
  }

  /** Forgets everything. Whoever signs in next must see nothing of the last one's. */
  clear(): void {
    this.models.clear();
  }

  /** Everything that one payload changes is announced together, and each record once. */
  inOneGo<R>(change: () => R): R {
    this.depth++;
    try {
      return change();
    } finally {
      this.depth--;
      if (this.depth === 0) this.announce();
    }
  }

  holderOf<T extends StoreModel>(type: RecordClass<T>, map: JsonMap): Ref<T> | undefined {
    const key = this.keyFor(type, type.modelIdOf(map));
    return key === null ? undefined : (this.models.get(key) as Ref<T> | undefined);
  }

  private refresh<T extends StoreModel>(type: RecordClass<T>, ref: Ref<T>, map: JsonMap): Ref<T> {
    // The `Ref` catches and logs a map that doesn't parse; the record then stays as it was.
    ref.updateWithChange((model) => {
      type.check(map, model);
      model.takeIn(map, false);
      this.changed.add(ref as unknown as Ref<StoreModel>);
      return [model, false];
    });
    return ref;
  }

  private announce(): void {
    const refs = [...this.changed];
    this.changed.clear();
    for (const ref of refs) ref.notifyListeners();
  }
}

export function registerModel<T extends StoreModel>(type: RecordClass<T>, value: unknown): Ref<T> {
  const map = mapFor(type, value);
  if (isEmpty(map)) {
    const message = 'Called non-nullable [register] with an empty data Map.';
    logger.severe(message, new RecordError(message));
  }
  return getService(ModelService).register(type, map);
}

/** A `Ref` that holds null, and that nobody else has, for a value that is null or an empty map. */
export function registerModelNullable<T extends StoreModel>(
  type: RecordClass<T>,
  value: unknown,
): Ref<T | null> {
  if (value == null) return new Ref<T | null>(null);
  const map = mapFor(type, value);
  if (isEmpty(map)) return new Ref<T | null>(null);
  return getService(ModelService).registerNullable(type, map) as Ref<T | null>;
}

export function registerModelList<T extends StoreModel>(
  type: RecordClass<T>,
  value: unknown,
): Ref<Ref<T>[]> {
  if (value != null && !Array.isArray(value)) throw new RecordError(`No list of ${type.kind}.`);
  return new Ref(value ? getService(ModelService).registerList(type, value) : []);
}

/** Tells whether `takeIn` will manage. Throws, naming the field, where it is a field that doesn't. */
export function canTakeIn(type: RecordClass, value: unknown): boolean {
  if (!isMap(value)) return false;
  // What doesn't fit a record that is held changes nothing there, and keeps nobody else from it.
  if (!getService(ModelService).holderOf(type, value)) type.check(value, null);
  return true;
}

/** Takes in a part of a payload that was checked as a whole. */
export function takeIn(type: RecordClass, map: JsonMap): Ref<StoreModel> {
  return getService(ModelService).takeIn(type, map);
}

/** The shared `Ref` of a record that some payload has brought, or null. */
export function findRef<T extends StoreModel>(type: RecordClass<T>, id: unknown): Ref<T> | null {
  return getService(ModelService).find(type, id);
}

function mapFor(type: RecordClass, value: unknown): JsonMap {
  if (!isMap(value)) throw new RecordError(`${type.kind} can't be read from a ${typeof value}.`);
  return value;
}

export function isEmpty(map: JsonMap): boolean {
  for (const _ in map) return false;
  return true;
}
