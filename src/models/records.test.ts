import type { JsonMap } from '@/core/jsonTypes';
import { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { ModelService } from '@/models';
import * as records from './records';
import type { Link } from './store/fields';
import type { PlannedField } from './store/recordPlan';
import type { RecordClass, StoreModel } from './store/storeModel';

type Table = RecordClass & {
  fromJson(map: JsonMap): StoreModel;
  assignJson(model: StoreModel, map: JsonMap): StoreModel;
};

const tables = records as unknown as Record<string, Table>;
const candidates = [7, 'text', true, 1.5, ['text'], { id: 7 }];

/** A value that the field takes; for other records the least that makes one. */
function valueFor({ field }: PlannedField, map: JsonMap): unknown {
  const { shape, kind } = field as Link;
  if (kind) return shape === 'many' ? [leastMap(kind)] : leastMap(kind);
  return candidates.find((value) => field.accepts(value, map, null));
}

const isRequired = ({ field }: PlannedField) => !field.empty;

function mapOf(kind: string, wanted: (planned: PlannedField) => boolean): JsonMap {
  const map: JsonMap = { id: 3 };
  for (const planned of tables[kind]?.plan.fields.filter(wanted) ?? []) {
    map[planned.key] = valueFor(planned, map);
  }
  return map;
}

const leastMap = (kind: string) => mapOf(kind, isRequired);

const valuesOf = (model: StoreModel, plan: readonly PlannedField[]) =>
  plan.map(({ name }) => (model as unknown as JsonMap)[name]);

beforeEach(() => {
  registerService(new ModelService());
});

describe.each(Object.entries(tables))('%s', (kind, table) => {
  const stays = ({ field }: PlannedField) => !field.resetsWhenAbsent;

  test('an absent key keeps its field', () => {
    const model = table.fromJson(mapOf(kind, () => true));
    const before = valuesOf(model, table.plan.fields.filter(stays));

    table.assignJson(model, {});

    const after = valuesOf(model, table.plan.fields.filter(stays));
    expect(after.every((value, i) => Object.is(value, before[i]))).toBe(true);
  });

  test('null gives what a new record has without the key', () => {
    // Where the id may also be a field's value, leaving the field's key out says something.
    const optional = table.plan.fields.filter(
      (planned) =>
        !isRequired(planned) && !planned.field.isFixed && !planned.field.otherKeys?.includes('id'),
    );
    const model = table.fromJson(mapOf(kind, () => true));

    table.assignJson(model, Object.fromEntries(optional.map(({ key }) => [key, null])));

    const held = (record: StoreModel) =>
      valuesOf(record, optional).map((value) => (value instanceof Ref ? value.peek() : value));
    expect(held(model)).toEqual(held(table.fromJson(leastMap(kind))));
  });

  test('a wrong type changes nothing', () => {
    const model = table.fromJson(leastMap(kind));
    const before = valuesOf(model, table.plan.fields);
    const full = mapOf(kind, () => true);

    for (const { key, field } of table.plan.fields.filter((planned) => !planned.field.isFixed)) {
      const wrong = [...candidates, null].find((value) =>
        value === null ? !field.empty : !accepts(() => field.accepts(value, full, model)),
      );
      if (wrong === undefined) continue;
      expect(() => table.assignJson(model, { ...full, [key]: wrong })).toThrow(kind);
    }

    expect(
      valuesOf(model, table.plan.fields).every((value, i) => Object.is(value, before[i])),
    ).toBe(true);
  });
});

/** A link throws where a map is no such record. */
function accepts(test: () => boolean): boolean {
  try {
    return test();
  } catch {
    return false;
  }
}
