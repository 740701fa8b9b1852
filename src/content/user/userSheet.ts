import { defineHook } from '@/core/hook';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';

/** Shows who a user is without leaving the page. */
export const showUserSheet = defineHook<(user: Ref<User>) => Promise<void>>('showUserSheet');
