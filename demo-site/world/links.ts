/**
 * Links from one record to another, with a value such as their time: follows, memberships, blocks,
 * likes.
 */
export class Links<Value = number> {
  readonly #targets = new Map<number, Map<number, Value>>();
  readonly #owners = new Map<number, Set<number>>();

  has(owner: number, target: number): boolean {
    return this.#targets.get(owner)?.has(target) ?? false;
  }

  get(owner: number, target: number): Value | undefined {
    return this.#targets.get(owner)?.get(target);
  }

  /** Returns false when it was there before. */
  add(owner: number, target: number, value: Value): boolean {
    if (this.has(owner, target)) return false;
    const targets = this.#targets.get(owner) ?? new Map<number, Value>();
    const owners = this.#owners.get(target) ?? new Set<number>();
    this.#targets.set(owner, targets.set(target, value));
    this.#owners.set(target, owners.add(owner));
    return true;
  }

  /** Returns false when there was nothing to remove. */
  remove(owner: number, target: number): boolean {
    this.#owners.get(target)?.delete(owner);
    return this.#targets.get(owner)?.delete(target) ?? false;
  }

  /** The targets of an owner's links, newest first. */
  targetsOf(owner: number): number[] {
    return [...(this.#targets.get(owner)?.keys() ?? [])].reverse();
  }

  /** The owners of the links to a target, newest first. */
  ownersOf(target: number): number[] {
    return [...(this.#owners.get(target) ?? [])].reverse();
  }
}
