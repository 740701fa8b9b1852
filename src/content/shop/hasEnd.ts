/** Older ends stand for none. */
const FIRST_END = new Date('1970-01-03T00:00:00Z');

export const hasEnd = (endsOn: Date | null): endsOn is Date =>
  endsOn !== null && endsOn >= FIRST_END;
