import type { User } from '@/models';
import { AccountService } from './AccountService';

const STAFF_LEVEL = 3;

/** The signed-in user, read so that whoever asks hears of changes. */
export const currentUser = (): User | null => AccountService.instance.userRef.value;

export const isMe = (user: Pick<User, 'id'>): boolean => currentUser()?.id === user.id;

export const currentUserIsStaff = (): boolean =>
  (currentUser()?.permissionLevel ?? 0) >= STAFF_LEVEL;

/** For what only staff see, and only where it is `allow`ed. */
export const isStaffUser = ({ allow = false } = {}): boolean => allow && currentUserIsStaff();
