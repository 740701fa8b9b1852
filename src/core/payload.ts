/*
 * Reads values of unknown shape out of a payload without throwing: a wrong type gives an empty
 * list, an empty map or null and a logged warning, while an absent value gives the same silently.
 * The caller passes an entry of the type table, whose guard does the check and whose name goes
 * into the log. Only the success check throws, and it reads its error flags through the map
 * reader.
 */
import { PayloadError, RefusedError } from './failures';
import { isMap, type JsonMap } from './jsonTypes';
import { AppLogger } from './logger';

export { PayloadError } from './failures';
export { isMap, type JsonMap } from './jsonTypes';

const logger = new AppLogger('TypeHelpers');

/** A name for logs and the test that goes with it. */
export interface PayloadType<T> {
  name: string;
  /**
   * Handed to `every` and `filter` as a bare function, so it must work without `this`.
   */
  is: (value: unknown) => value is T;
}

/**
 * `satisfies` checks the entries yet keeps the type of each guard, so passing `int` makes a reader
 * return numbers.
 */
export const payloadTypes = {
  text: { name: 'String', is: (v): v is string => typeof v === 'string' },
  int: { name: 'int', is: (v): v is number => Number.isInteger(v) },
  number: { name: 'num', is: (v): v is number => typeof v === 'number' },
  bool: { name: 'bool', is: (v): v is boolean => typeof v === 'boolean' },
  map: { name: 'Map', is: isMap },
  list: { name: 'List', is: (v): v is unknown[] => Array.isArray(v) },
} satisfies Record<string, PayloadType<unknown>>;

/** The elements of a payload list that are of the wanted type; never null, never throws. */
export function getPayloadList<T = unknown>(value: unknown, type?: PayloadType<T>): T[] {
  if (value === null || value === undefined) return [];
  const T = type?.name ?? 'dynamic';
  if (!Array.isArray(value)) {
    logger.warning("Called [getPayloadList] on items that aren't of type [List].", {
      dataType: typeOf(value),
      T,
    });
    return [];
  }
  // When all elements fit, the payload's own array is returned and not a copy, so changing the
  // result changes the payload too. A filtered result is a new array.
  const result: T[] = type && !value.every(type.is) ? value.filter(type.is) : value;
  if (result.length !== value.length) {
    logger.warning(
      "Called [getPayloadList] with a resulting list length that doesn't match our provided list.",
      {
        dataType: typeOf(value),
        T,
        providedLength: value.length,
        processedLength: result.length,
      },
    );
  }
  return result;
}

export function getIfType<T>(value: unknown, type: PayloadType<T>): T | null {
  if (value === null || value === undefined) return null;
  if (type.is(value)) return value;
  logger.warning(`Called [getIfType] on items that aren't of type [${type.name}].`, {
    type: typeOf(value),
  });
  return null;
}

export function getPayloadMap(value: unknown): JsonMap {
  if (value === null || value === undefined) return {};
  if (isMap(value)) return value;
  logger.warning("Called [getPayloadMap] on items that aren't of type [Map].", {
    dataType: typeOf(value),
  });
  return {};
}

/** Turns a "success" that isn't true into an error, with a text for the user where one fits. */
export function checkPayloadSuccess(
  payload: JsonMap | null | undefined,
  errorMessages: Record<string, string> = {},
): void {
  const success = payload?.success;
  // An answer that doesn't mention `success` passes, but the string 'true' does not.
  if (success === undefined || success === null || success === true) return;
  const keys = Object.keys(errorMessages);
  if (keys.length > 0) {
    const errors = getPayloadMap(payload?.errors);
    // Follows the order of `errorMessages`, not that of the payload, and accepts only a literal
    // true: 'yes' finds no text and ends in the general error below.
    const known = keys.find((key) => errors[key] === true);
    if (known) throw new PayloadError(errorMessages[known]);
  }
  throw new RefusedError('Success was false in payload.');
}

function typeOf(value: unknown): string {
  if (Array.isArray(value)) return 'List';
  return isMap(value) ? 'Map' : typeof value;
}
