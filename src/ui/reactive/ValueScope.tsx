import { type Context, createContext, createElement, type ReactNode, useContext } from 'react';

/** Hands one value (a screen's state, a controller) to every view below it. */
export interface ValueScope<T> {
  (props: { value: T; children: ReactNode }): ReactNode;
  readonly context: Context<T | typeof MISSING>;
}

const MISSING = Symbol('no value');

export function createValueScope<T>(name: string): ValueScope<T> {
  const context = createContext<T | typeof MISSING>(MISSING);
  context.displayName = name;
  const scope = ({ value, children }: { value: T; children: ReactNode }) =>
    createElement(context, { value }, children);
  return Object.assign(scope, { context });
}

/** The value of the nearest scope above; a missing scope is a mistake in the code. */
export function useValueScope<T>(scope: ValueScope<T>): T {
  const value = useContext(scope.context);
  if (value === MISSING) throw new Error(`No ${scope.context.displayName} scope above this view.`);
  return value;
}
