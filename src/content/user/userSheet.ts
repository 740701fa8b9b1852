import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { openUserProfile } from '@/pages/profiles';

type SheetOpener = (user: Ref<User>) => Promise<void>;

let opener: SheetOpener = (user) => openUserProfile({ user, allowSelf: true });

/** Whoever draws the card of a user says how it opens. */
export function setUserSheet(open: SheetOpener): void {
  opener = open;
}

/** Shows who a user is without leaving the page. */
export const showUserSheet: SheetOpener = (user) => opener(user);
