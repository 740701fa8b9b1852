/** Chance that always falls the same way for the same seed. */
export class Dice {
  #state = 2166136261;

  constructor(seed: string) {
    for (const char of seed) {
      this.#state = Math.imul(this.#state ^ (char.codePointAt(0) ?? 0), 16777619);
    }
  }

  /** From 0 up to, but without, 1. */
  next(): number {
    this.#state = (this.#state + 0x6d2b79f5) | 0;
    let t = Math.imul(this.#state ^ (this.#state >>> 15), 1 | this.#state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  }

  /** A whole number between both, either included. */
  between(min: number, max: number): number {
    return min + Math.floor(this.next() * (max - min + 1));
  }

  chance(probability: number): boolean {
    return this.next() < probability;
  }

  pick<T>(list: readonly T[]): T {
    const item = list[Math.floor(this.next() * list.length)];
    if (item === undefined) throw new Error('There is nothing to pick from.');
    return item;
  }

  some<T>(list: readonly T[], count: number): T[] {
    const rest = [...list];
    const chosen: T[] = [];
    while (chosen.length < count && rest.length > 0) {
      chosen.push(...rest.splice(Math.floor(this.next() * rest.length), 1));
    }
    return chosen;
  }

  /** Mostly small, now and then enormous: how likes and followers are spread. */
  crowd(usual: number, most: number): number {
    return Math.min(
      most,
      Math.floor(usual * 0.2 + (usual * this.next()) / (1 - this.next()) ** 1.3),
    );
  }
}
