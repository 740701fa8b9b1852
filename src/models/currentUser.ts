import { Ref } from '@/core/ref';
import type { User } from './user';

/**
 * Who is signed in, or null. The account service keeps it; it lies here because records ask whose
 * eyes they are seen with.
 */
export const currentUserRef = new Ref<Ref<User> | null>(null);

export const isCurrentUser = ({ id }: { id: number }): boolean =>
  currentUserRef.value?.value.id === id;

/** Tells whether the user who is signed in now still is. */
export function holdUser(): () => boolean {
  const user = currentUserRef.peek();
  return () => currentUserRef.peek() === user;
}

const STAFF_LEVEL = 3;

/** Staff look after the whole site. */
export const currentUserIsStaff = (): boolean =>
  (currentUserRef.value?.value.permissionLevel ?? 0) >= STAFF_LEVEL;

/** For what only staff see, and only where it is `allow`ed. */
export const isStaffUser = ({ allow = false } = {}): boolean => allow && currentUserIsStaff();
