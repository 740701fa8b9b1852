/** Whether two records of one type hold the very same values. */
export const hasSameEntries = <T extends object>(a: T, b: T): boolean =>
  (Object.keys(a) as (keyof T)[]).every((key) => a[key] === b[key]);
