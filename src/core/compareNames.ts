let collator: Intl.Collator | undefined;

/** As `localeCompare`, for which Android sets up all the rules of a language with each call. */
export function compareNames(a: string, b: string): number {
  if (a === b) return 0;
  collator ??= new Intl.Collator();
  return collator.compare(a, b);
}
