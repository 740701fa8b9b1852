type Answer = (...args: never[]) => unknown;

/** Asked like any function; `fill` says what answers. */
export type Hook<A extends Answer> = A & { fill(answer: A): void };

const unfilled = new Set<string>();

/**
 * Makes a hook: a question that a lower floor asks a feature above it, which it cannot import.
 * `src/features.ts` fills every hook at start-up, and its test finds those that were forgotten.
 * Where one may be asked earlier, `first` answers until then.
 */
export function defineHook<A extends Answer>(name: string, first: A | null = null): Hook<A> {
  let answer = first;
  unfilled.add(name);
  const ask = (...args: Parameters<A>) => {
    if (!answer) throw new Error(`Nothing fills the hook ${name}.`);
    return answer(...args);
  };
  const fill = (given: A) => {
    answer = given;
    unfilled.delete(name);
  };
  // TypeScript can't tell that the parameters and the result are those of the answer.
  return Object.assign(ask, { fill }) as unknown as Hook<A>;
}

export const unfilledHooks = (): string[] => [...unfilled];
