/*
 * Opens a sheet with the users who like a post or a comment, under a title that follows the
 * current count. Which of the two it is shows in the key that the liked object carries.
 */
import { useState } from 'react';
import { PagedList } from '@/core/paging/PagedList';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { type Liked, likersOf } from '@/services/posts/likers';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { formatCount } from '@/ui/format/counts';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { PagedUserList } from '../user/PagedUserList';

/** Shows who likes a post, or a comment. */
export function openLikers(liked: Liked): Promise<unknown> {
  // Read with peek, since this runs once on opening and not in a reactive read.
  const name =
    'post' in liked
      ? `PostLikes-${liked.post.peek().id}`
      : `CommentLikes-${liked.comment.peek().id}`;
  return showAppSheet(name, () => <LikedByUsersList liked={liked} />);
}

function LikedByUsersList({ liked }: { liked: Liked }) {
  // Made once per sheet. A new list on each render would lose the pages already loaded.
  const [list] = useState(() => new PagedList<Ref<User>>(likersOf(liked)));
  // A comment's votes can be negative, so the title raises them to 0: -2 reads as 0.
  const count = useReactive(() =>
    'post' in liked ? liked.post.value.likeCount : liked.comment.value.votes,
  );
  return (
    <>
      <SheetTitleBar title={`${formatCount(Math.max(count, 0))} Likes`} />
      <PagedUserList
        list={list}
        showFollow
        empty={<NoCommentsEmptyState message="Looks like nobody has liked this yet..." />}
      />
    </>
  );
}
