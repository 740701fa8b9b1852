import { currentUserRef } from '@/models/currentUser';

/** Something that is made once for whoever is signed in, and forgotten when they leave. */
export function rememberForUser<T extends object>(make: () => T): () => T {
  let kept: T | null = null;
  currentUserRef.addListener(() => {
    kept = null;
  });
  return () => {
    kept ??= make();
    return kept;
  };
}
