import { type ReactNode, useLayoutEffect, useReducer, useRef } from 'react';
import { ReactionOwner } from '@/core/reactions';
import { type Ref, runWithReadTracker } from '@/core/ref';

type AnyRef = Ref<unknown>;

/** Draws what `builder` returns, and draws again when a `Ref` that it read changes. */
export function ReactiveBuilder({ builder }: { builder: () => ReactNode }): ReactNode {
  return useReactive(builder);
}

/** The value of one `Ref`, followed. */
export function useRefValue<T>(ref: Ref<T>): T {
  return useReactive(() => ref.value);
}

/**
 * Runs `read` while rendering and redraws the component when a `Ref` that it read changes. Values
 * change in place, so versions tell whether something happened between rendering and committing.
 */
export function useReactive<T>(read: () => T): T {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const owner = useRef<ReactionOwner | null>(null);

  const versions = new Map<AnyRef, number>();
  const tracker = { trackRead: (ref: AnyRef) => void versions.set(ref, ref.version) };
  const result = runWithReadTracker(tracker, read);

  useLayoutEffect(() => {
    owner.current ??= new ReactionOwner(redraw);
    const { reaction } = owner.current;
    reaction.subscribeAll(versions.keys());
    reaction.retain(new Set(versions.keys()));
    for (const [ref, version] of versions) {
      if (ref.version !== version) return redraw();
    }
  });
  useLayoutEffect(
    () => () => {
      owner.current?.disposeReaction();
      owner.current = null;
    },
    [],
  );
  return result;
}
