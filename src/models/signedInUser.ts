import { Ref } from '@/core/ref';
import type { User } from './user';

/**
 * Who is signed in, or null. The account service keeps it; it lies here because records ask whose
 * eyes they are seen with.
 */
export const signedInUser = new Ref<Ref<User> | null>(null);

export const isCurrentUser = ({ id }: { id: number }): boolean =>
  signedInUser.value?.value.id === id;

const SITE_MODERATOR_LEVEL = 3;

/** Whether the signed-in user looks after the whole site. */
export const isSiteModerator = (): boolean =>
  (signedInUser.value?.value.permissionLevel ?? 0) >= SITE_MODERATOR_LEVEL;
