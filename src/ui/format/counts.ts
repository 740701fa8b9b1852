const grouped = new Intl.NumberFormat('en');

/** "1 reply", "12,345 replies" */
export const countOf = (
  count: number,
  one: string,
  many = `${one}s`,
  format: (count: number) => string = formatCount,
): string => `${format(count)} ${count === 1 ? one : many}`;

const units = ['', 'K', 'M', 'B', 'T'];

/** "12,345" */
export const formatCount = (count: number): string => grouped.format(count);

/** "12.3K"; below the threshold, where one is given, every digit. */
export function formatCountCompact(count: number, threshold = 0): string {
  if (threshold > 0 && count < threshold) return formatCount(count);
  let size = Math.abs(count);
  let unit = 0;
  // A size that would round up to a thousand goes to the next unit.
  while (size >= 999.5 && unit < units.length - 1) {
    size /= 1000;
    unit++;
  }
  const digits = unit === 0 ? String(size) : String(Number(size.toPrecision(3)));
  return (count < 0 ? '-' : '') + digits + units[unit];
}
