/** This and older ends stand for none. */
const NO_END = new Date('1970-01-02T00:00:00Z');

export const hasEnd = (endsOn: Date | null): endsOn is Date => endsOn !== null && endsOn > NO_END;
