import { Ref } from '@/core/ref';
import { kindOf, StoreModel } from '@/models/store/storeModel';

/** A value as it can be stored: what is more than a text, a number or a list says what it is. */
export type WrittenValue =
  | string
  | number
  | boolean
  | null
  | readonly WrittenValue[]
  | { date: number }
  | { document: string }
  | WrittenRecord
  | { map: WrittenMap };
export interface WrittenRecord {
  record: string;
  id: number;
  /** The record's path, which some kinds are found by. */
  path?: string;
}
export type WrittenMap = { [name: string]: WrittenValue };

/** Rich text, as far as this floor knows it. */
interface RichText {
  hasContent: boolean;
  toJsonText(): string;
}
const isRichText = (value: object): value is RichText => 'toJsonText' in value;

const isPlain = (value: object) => Object.getPrototypeOf(value) === Object.prototype;

/** Nothing for what can't be stored, such as a file that was picked: `onMissed` hears of it. */
function writeDown(value: unknown, onMissed: () => void): WrittenValue | undefined {
  if (typeof value === 'string' || typeof value === 'number' || typeof value === 'boolean') {
    return value;
  }
  if (value === null) return null;
  if (typeof value !== 'object') return onMissed() as undefined;
  if (value instanceof Date) return { date: value.getTime() };
  if (value instanceof Ref) {
    const held: unknown = value.peek();
    if (!(held instanceof StoreModel)) return onMissed() as undefined;
    const { path } = held as { path?: string };
    return { record: kindOf(held), id: held.id, path };
  }
  if (isRichText(value)) return { document: value.toJsonText() };
  if (Array.isArray(value)) {
    return value.flatMap((item) => {
      const written = writeDown(item, onMissed);
      return written === undefined ? [] : [written];
    });
  }
  return isPlain(value) ? { map: writeDownAll(value, onMissed) } : (onMissed() as undefined);
}

export const writeDownAll = (values: object, onMissed = () => {}): WrittenMap =>
  Object.fromEntries(
    Object.entries(values).flatMap(([name, value]) => {
      const written = writeDown(value, onMissed);
      return written === undefined ? [] : [[name, written]];
    }),
  );

/** Whether there are words in a value. */
export const hasWords = (value: unknown): boolean =>
  typeof value === 'string'
    ? value.trim() !== ''
    : typeof value === 'object' && value !== null && isRichText(value) && value.hasContent;
