/*
 * Heads a page with its owner's avatar and name, and gives the page itself the same words as its
 * title.
 */
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { usePageTitle } from '@/ui/layout/usePageTitle';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { OverlineTitle } from '@/ui/text/OverlineTitle';
import { UserAvatar } from './UserAvatar';

/** The title of a page with somebody's things: "Ada's" over "Games". */
export function UserOwnedTitle({ user, title }: { user: Ref<User>; title: string }) {
  const { displayName } = useRefValue(user);
  // For Ada and "Games" the page is titled "Ada's Games", on one line where the visible title
  // takes two.
  usePageTitle(`${displayName}'s ${title}`);
  return (
    <OverlineTitle
      leading={<UserAvatar user={user} size={36} shrinkInsideFrame />}
      overline={`${displayName}'s`}
      title={title}
    />
  );
}
