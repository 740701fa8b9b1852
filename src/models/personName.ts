import { type Field, text } from './store/fields';

/** Letters that run from right to left, and marks that change the order of what follows them. */
const TURNING = /[\u0590-\u08ff\u200e\u200f\u202a-\u202e\u2066-\u2069\ufb1d-\ufdff\ufe70-\ufefc]/;
const [START, END] = ['\u200e\u2068', '\u2069'];

/** A name that runs from right to left stands where others do, and leaves the words around it in their order. */
export const shownName = (name: string): string => (TURNING.test(name) ? START + name + END : name);

/** What people call themselves, as the app shows it. Forms send `plainName` of it. */
export const personName: Field<string> = { ...text, read: (value) => shownName(value as string) };

export const plainName = (shown: string): string =>
  shown.startsWith(START) ? shown.slice(START.length, -END.length) : shown;
