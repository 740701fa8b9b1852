import { getIfType, getPayloadList, isMap, payloadTypes } from '@/core/payload';
import { readLate } from './store/fields';

/** A line under a user's name, made of the dogtags with these ids. */
export interface DogtagText {
  readonly text: string;
  readonly ids: readonly number[];
}

function parseDogtagTexts(value: unknown): DogtagText[] {
  return getPayloadList(value)
    .filter(isMap)
    .map((entry) => ({
      text: getIfType(entry.text, payloadTypes.text) ?? '',
      ids: getPayloadList(entry.ids, payloadTypes.int),
    }))
    .filter(({ text }) => text !== '');
}

export const dogtagTexts = readLate<DogtagText[]>({
  accepts: Array.isArray,
  read: parseDogtagTexts,
  empty: () => [],
});
