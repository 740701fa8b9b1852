import { AccountService } from './AccountService';

const STAFF_LEVEL = 3;

export const currentUserIsStaff = (): boolean =>
  (AccountService.instance.userRef.value?.permissionLevel ?? 0) >= STAFF_LEVEL;

/** For what only staff see, and only where it is `allow`ed. */
export const isStaffUser = ({ allow = false } = {}): boolean => allow && currentUserIsStaff();
