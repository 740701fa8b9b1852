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
import { formatCount } from '@/ui/format/counts';

/** "0 comments", "1 reply", "1,204 shouts" */
const countText = (count: number, { singular, plural }: CommentType) =>
  `${formatCount(count)} ${count === 1 ? singular : plural}`;

const replyWords: CommentType = { singular: 'reply', plural: 'replies' };

interface CommentsHeaderProps {
  resource: CommentResource;
  count: number;
  isThread?: boolean;
}

/** The number of comments, with a link to the post, game or profile. */
export function CommentsHeader({ resource, count, isThread = false }: CommentsHeaderProps) {
  const route = useRoute();
  const isInPane = useContext(PaneContext) !== null;
  const { label, open } = viewOf(resource);
  const leave = () => {
    void open();
    // Back then leads to where the comments were opened, not to them.
    if (isInPane || route instanceof ModalRoute) requestAnimationFrame(() => closeRoute(route));
  };
  return (
    <SheetTitleBar
      title={countText(count, isThread ? replyWords : commentTypeOf(resource))}
      actions={<AppButton label={label} onPress={leave} />}
    />
  );
}

function viewOf(resource: CommentResource): { label: string; open: () => unknown } {
  const held = resource.peek();
  if (held instanceof EmberlitPost) {
    const post = resource as Ref<EmberlitPost>;
    return { label: 'View Post', open: () => openPostPage('comment', { post }) };
  }
  if (held instanceof Game) {
    return { label: 'View Game', open: () => openGamePage({ game: resource as Ref<Game> }) };
  }
  const user = resource as Ref<User>;
  return { label: 'View User', open: () => openUserProfile({ user, allowSelf: true }) };
}
