import { Ref } from '@/core/ref';
import type { User } from './user';

/**
 * Who is signed in, or null. The account service keeps it; it lies here because records ask whose
 * eyes they are seen with.
 */
export const signedInUser = new Ref<Ref<User> | null>(null);

export const isSignedInUser = ({ id }: { id: number }): boolean =>
  signedInUser.value?.value.id === id;
