import { defineHook } from '@/core/hook';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';

export interface UserSheetOptions {
  /** Closes by itself as soon as a page opens above it. */
  closesOnNavigation?: boolean;
}

/** Shows who a user is without leaving the page. */
export const showUserSheet =
  defineHook<(user: Ref<User>, options?: UserSheetOptions) => Promise<void>>('showUserSheet');
