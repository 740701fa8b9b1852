/*
 * Shows a title with the count and a button that leads to what the comments belong to. One helper
 * picks both the button's label and the page it opens from the kind of resource. In a pane or a
 * modal route, pressing the button also closes the comments.
 */
import { useContext } from 'react';
import type { Ref } from '@/core/ref';
import { EmberlitPost, Game, type User } from '@/models';
import { openGamePage } from '@/pages/games';
import { openPostPage } from '@/pages/posts';
import { openUserProfile } from '@/pages/profiles';
import { ModalRoute } from '@/routes/AppRoute';
import { PaneContext, useRoute } from '@/routes/back';
import { closeRoute } from '@/routes/pushRoute';
import {
  type CommentResource,
  type CommentType,
  commentTypeOf,
} from '@/services/comments/CommentStore';
import { AppButton } from '@/ui/button/AppButton';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { countOf } from '@/ui/format/counts';

/**
 * Replaces the words of the resource in a thread, where the count is one of replies.
 */
const replyWords: CommentType = { singular: 'reply', plural: 'replies' };

interface CommentsHeaderProps {
  resource: CommentResource;
  count: number;
  isThread?: boolean;
}

/** The number of comments, with a link to the post, game or profile. */
export function CommentsHeader({ resource, count, isThread = false }: CommentsHeaderProps) {
  const route = useRoute();
  // The context holds null outside a pane.
  const isInPane = useContext(PaneContext) !== null;
  const { label, open } = viewOf(resource);
  const { singular, plural } = isThread ? replyWords : commentTypeOf(resource);
  // The new page is opened first and this route is closed a frame later. On an ordinary page
  // nothing is closed, so back returns to the comments.
  const leave = () => {
    void open();
    // Back then leads to where the comments were opened, not to them.
    if (isInPane || route instanceof ModalRoute) requestAnimationFrame(() => closeRoute(route));
  };
  return (
    <SheetTitleBar
      title={countOf(count, singular, plural)}
      actions={<AppButton label={label} onPress={leave} />}
    />
  );
}

/**
 * Checks the held model at run time, because the type of the ref alone doesn't tell the kinds
 * apart; the casts rest on these checks.
 */
function viewOf(resource: CommentResource): { label: string; open: () => unknown } {
  // Peeks without subscribing, since only the kind of model matters here and not its changing
  // fields.
  const held = resource.peek();
  if (held instanceof EmberlitPost) {
    const post = resource as Ref<EmberlitPost>;
    return { label: 'View Post', open: () => openPostPage('comment', { post }) };
  }
  if (held instanceof Game) {
    return { label: 'View Game', open: () => openGamePage({ game: resource as Ref<Game> }) };
  }
  // Neither a post nor a game, so by elimination it is a user.
  const user = resource as Ref<User>;
  return { label: 'View User', open: () => openUserProfile({ user, allowSelf: true }) };
}
