import { isMap, type JsonMap } from '@/core/jsonTypes';
import { announceTogether } from '@/core/listeners';
import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import { AppService, getService } from '@/core/services';
import {
  type ModelId,
  modelIdFrom,
  type RecordClass,
  RecordError,
  type StoreModel,
} from './storeModel';

const logger = new AppLogger('ModelService');

let recordsByKind: Readonly<Record<string, RecordClass>> = {};

/** Tells the store what the kinds that records name each other by stand for. */
export function provideRecords(records: Readonly<Record<string, RecordClass>>): void {
  recordsByKind = records;
}

/** Looked up when it is first needed: the file that declares the kind may not have run before. */
export function recordOfKind(kind: string): () => RecordClass {
  let type: RecordClass | undefined;
  return () => {
    type ??= findKind(kind);
    return type;
  };
}

function findKind(kind: string): RecordClass {
  const type = recordsByKind[kind];
  if (!type) throw new Error(`No record of the kind ${kind}: import records from '@/models'.`);
  return type;
}

/**
 * The model store: one shared `Ref` for each thing that the site ever told of. A payload updates
 * the record behind it in place, so that every holder sees the same. Whoever listens hears of it
 * when all of the payload is in.
 */
export class ModelService extends AppService {
  static override readonly serviceName = 'ModelService';

  /** By kind and id. The site's own names won't do: it gives some of them to several kinds. */
  readonly models = new Map<RecordClass, Map<ModelId, Ref<StoreModel>>>();

  private onlyFillsIn = false;

  register<T extends StoreModel>(type: RecordClass<T>, map: JsonMap): Ref<T> {
    if (type.modelIdOf(map) === null) {
      const message = 'Tried registering a non-nullable model without a valid ID.';
      logger.severe(message, new RecordError(message), { typename: type.typeName });
    }
    return this.registerNullable(type, map);
  }

  registerNullable<T extends StoreModel>(type: RecordClass<T>, map: JsonMap): Ref<T> {
    return announceTogether(() => {
      if (!this.holderOf(type, type.modelIdOf(map))) type.check(map, null);
      return this.takeIn(type, map);
    });
  }

  /** Skips what is no record, so that one bad entry never empties a list. */
  registerList<T extends StoreModel>(type: RecordClass<T>, list: readonly unknown[]): Ref<T>[] {
    return announceTogether(() => {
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

  /**
   * For a view that is being drawn, with what came along in its text. That may be older than what the
   * store holds, so it adds the records that are missing and changes none.
   */
  fillIn<T extends StoreModel>(type: RecordClass<T>, map: JsonMap): Ref<T> {
    this.onlyFillsIn = true;
    try {
      return announceTogether(() => this.registerNullable(type, map), queueMicrotask);
    } finally {
      this.onlyFillsIn = false;
    }
  }

  /** Takes in a map that is known to parse, if it makes a new record. */
  takeIn<T extends StoreModel>(type: RecordClass<T>, map: JsonMap): Ref<T> {
    const id = type.modelIdOf(map);
    const held = this.holderOf(type, id);
    if (held) {
      if (!this.onlyFillsIn) this.refresh(type, held, map);
      return held;
    }
    const model = new type();
    const ref = new Ref(model);
    // Kept before its fields are read, since they may refer back to it.
    if (id !== null) this.keep(type, id, ref);
    model.takeIn(map, true);
    return ref;
  }

  find<T extends StoreModel>(type: RecordClass<T>, id: unknown): Ref<T> | null {
    return this.holderOf(type, modelIdFrom(id)) ?? null;
  }

  /** Forgets all records, so that the next user sees nothing of the last one's. */
  clear(): void {
    this.models.clear();
  }

  holderOf<T extends StoreModel>(type: RecordClass<T>, id: ModelId | null): Ref<T> | undefined {
    return id === null ? undefined : (this.models.get(type)?.get(id) as Ref<T> | undefined);
  }

  private keep<T extends StoreModel>(type: RecordClass<T>, id: ModelId, ref: Ref<T>): void {
    const shelf = this.models.get(type) ?? new Map<ModelId, Ref<StoreModel>>();
    this.models.set(type, shelf);
    shelf.set(id, ref as unknown as Ref<StoreModel>);
  }

  /** A map that doesn't parse leaves the record as it was. */
  private refresh<T extends StoreModel>(type: RecordClass<T>, ref: Ref<T>, map: JsonMap): void {
    try {
      const model = ref.peek();
      type.check(map, model);
      if (model.takeIn(map, false)) ref.notifyListeners();
    } catch (error) {
      logger.severe('Refused an update that does not parse.', error, { kind: type.kind });
    }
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

/** Null for a value that is null or an empty map. */
export function registerModelNullable<T extends StoreModel>(
  type: RecordClass<T>,
  value: unknown,
): Ref<T> | null {
  if (value == null) return null;
  const map = mapFor(type, value);
  return isEmpty(map) ? null : getService(ModelService).registerNullable(type, map);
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
  // A payload that doesn't fit a record we hold leaves that record as it is, so it needs no check.
  if (!getService(ModelService).holderOf(type, type.modelIdOf(value))) type.check(value, null);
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
