import type { ReactNode } from 'react';
import type { PagedList } from '@/core/paging/PagedList';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { PagedListView } from '@/ui/lists/PagedListView';
import type { ScrollToTopController } from '@/ui/lists/ScrollToTopController';
import { UserListItem } from './UserListItem';

interface PagedUserListProps {
  list: PagedList<Ref<User>>;
  showFollow?: boolean;
  empty?: ReactNode;
  /** Brings the list back to its top from outside. */
  controller?: ScrollToTopController;
  /** Above the users, scrolled with them. */
  children?: ReactNode;
}

/** Users that the site tells page by page: followers, members, likers, supporters. */
export const PagedUserList = ({ showFollow, ...list }: PagedUserListProps) => (
  <PagedListView
    {...list}
    keyOf={(user) => user.peek().id}
    renderRow={(user) => <UserListItem user={user} showFollow={showFollow} />}
  />
);
