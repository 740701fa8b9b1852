import { useState } from 'react';
import { UserFollowButton } from '@/content/user/UserFollowButton';
import { UserListTile } from '@/content/user/UserListTile';
import { apiPath, apiRequest } from '@/core/api';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { checkPayloadSuccess } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { type Comment, type EmberlitPost, User } from '@/models';
import { openUserProfile } from '@/routes/profiles';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { formatCount } from '@/ui/format/counts';
import { PagedListView } from '@/ui/lists/PagedListView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';

type Liked = { post: Ref<EmberlitPost> } | { comment: Ref<Comment> };

/** Shows who likes a post, or a comment. */
export function openLikers(liked: Liked): Promise<unknown> {
  const name =
    'post' in liked
      ? `PostLikes-${liked.post.peek().id}`
      : `CommentLikes-${liked.comment.peek().id}`;
  return showAppSheet(name, () => <LikedByUsersList liked={liked} />);
}

function LikedByUsersList({ liked }: { liked: Liked }) {
  const [list] = useState(() => new PagedList<Ref<User>>(likersOf(liked)));
  const count = useReactive(() =>
    'post' in liked ? liked.post.value.likeCount : liked.comment.value.votes,
  );
  return (
    <>
      <SheetTitleBar title={`${formatCount(Math.max(count, 0))} Likes`} />
      <PagedListView
        list={list}
        keyOf={(user) => `${user.peek().id}`}
        renderRow={(user) => (
          <UserListTile
            user={user}
            onTap={() => void openUserProfile({ user, allowSelf: true })}
            trailing={<UserFollowButton user={user} location="userList" />}
          />
        )}
        empty={<NoCommentsEmptyState message="Looks like nobody has liked this yet..." />}
      />
    </>
  );
}

const likersOf = (liked: Liked) =>
  pageNumbers<Ref<User>>(async (page) => {
    const answer = await apiRequest(
      'post' in liked
        ? apiPath`/web/posts/likers/${liked.post.peek().id}?page=${page}`
        : apiPath`/comments/likers/${liked.comment.peek().id}?page=${page}`,
    );
    checkPayloadSuccess(answer);
    return { items: User.registerList(answer.users).peek() };
  });
