/*
 * Makes seeded random choices and damaged copies of JSON-like data. A copy's places, meaning each
 * holder with one of its keys, are collected once before the first change, so a later change may
 * hit a part that an earlier one has already cut out. Every choice uses the same generator, so
 * results depend on the seed and on the order of calls.
 */
import { isMap } from '@/core/jsonTypes';
import { seededRandom } from '../seededRandom';

const oddities: readonly unknown[] = [
  ...[null, true, -1, 0, 0.5, 7, 30_000_000, 2 ** 60],
  ...['', '..', 'x', '%', '\ud83d', 'constructor', '__proto__', 'javascript:alert(1)'],
  ...[[], [null], [[]], {}, { mp4: { url: 5 } }],
];

const DEEPEST = 700;

/** Draws values, and damages what it is given. */
export class Dice {
  readonly next: () => number;

  constructor(seed: number) {
    this.next = seededRandom(seed);
  }

  upTo = (limit: number) => Math.floor(this.next() * limit);
  pick = <T>(list: readonly T[]) => list[this.upTo(list.length)] as T;

  /** A copy with something else in one to three places. */
  damaged<T extends object>(value: T): T {
    // The original stays whole, since callers draw from the same samples again.
    const copy = structuredClone(value);
    const places = placesIn(copy);
    // The limit is rolled anew at each check: the first change is certain, a second follows in two
    // of three cases, and a third after that in one of three. An empty value has no places and
    // comes back as a plain copy.
    for (let i = 0; i <= this.upTo(3) && places.length > 0; i++) this.damage(places);
    return copy;
  }

  private damage(places: readonly Place[]): void {
    const [holder, key] = this.pick(places);
    holder[key] = this.instead(holder[key], places);
  }

  /** Mostly something of the same type, since that gets furthest. */
  private instead(value: unknown, places: readonly Place[]): unknown {
    const roll = this.next();
    // null, lists and maps all count as "object" here. For a place already set to undefined
    // nothing matches, and picking from the empty list gives undefined again.
    if (roll < 0.5) return this.pick(oddities.filter((other) => typeof other === typeof value));
    if (roll < 0.7) return this.pick(oddities);
    if (roll < 0.8) return undefined;
    // Anything but a map falls through to the copy below.
    if (roll < 0.9 && isMap(value)) return nest(value, this.upTo(DEEPEST));
    const [elsewhere, name] = this.pick(places);
    // Cloned because the other place may contain this one; sharing it would make a cycle that
    // JSON.stringify rejects.
    return structuredClone(elsewhere[name]);
  }
}

type Place = [holder: Record<string, unknown>, key: string];

/**
 * Lists are holders too, with their indexes as keys: { a: [5] } gives the root with "a" and the
 * list with "0".
 */
function placesIn(value: unknown): Place[] {
  if (typeof value !== 'object' || value === null) return [];
  const holder = value as Record<string, unknown>;
  return Object.keys(holder).flatMap((key) => [
    [holder, key] satisfies Place,
    ...placesIn(holder[key]),
  ]);
}

/** The same map in itself, over and over. */
function nest(map: Record<string, unknown>, depth: number): unknown {
  // Depth 0 returns the map itself, and each further step wraps the result in one more copy of it.
  let nested: Record<string, unknown> = map;
  for (let i = 0; i < depth; i++) nested = { ...map, content: [nested] };
  return nested;
}
