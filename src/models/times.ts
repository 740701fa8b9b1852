/** The furthest a `Date` can be from the epoch, in milliseconds. */
const LARGEST_TIME = 8_640_000_000_000_000;

export const isTime = (value: unknown): value is number =>
  Number.isInteger(value) && Math.abs(value as number) <= LARGEST_TIME;

export function dateTimeFromMillis(value: number | null): Date {
  const millis = value ?? 0;
  if (!isTime(millis)) throw new RangeError(`millisecondsSinceEpoch is out of range: ${millis}`);
  return new Date(millis);
}
