import { choice, type Field } from './fields';

/** The members of an enumeration by the values that stand for them on the wire. */
function byWireValue<E extends object>(members: E): Record<string, E[keyof E]> {
  // An enumeration of numbers also holds the way back, from the number to the name.
  const named = Object.entries(members).filter(([name]) => Number.isNaN(Number(name)));
  return Object.fromEntries(named.map(([, value]) => [value, value]));
}

export function findMember<E extends object>(members: E, value: unknown): E[keyof E] | null {
  const known = byWireValue(members);
  return Object.hasOwn(known, String(value)) ? (known[String(value)] ?? null) : null;
}

/** A field that holds a member of an enumeration; `fallback` stands for an unknown one. */
export const memberOf = <E extends object>(members: E, fallback: E[keyof E]): Field<E[keyof E]> =>
  choice(byWireValue(members), fallback);

export const memberOrNull = <E extends object>(members: E): Field<E[keyof E] | null> =>
  choice<E[keyof E] | null>(byWireValue(members), null);
