import type { PostOpenSource } from '@/core/analytics';
import { AppLogger } from '@/core/logger';
import { openPostPage } from '@/pages/posts';
import { showNotYet } from '@/ui/growl/showNotYet';

const logger = new AppLogger('Routing');

/** Whose comment a permalink points to: a post, a game or a user. */
export type CommentOwner = { post: string } | { game: number } | { user: string };

interface Openers {
  /** By the code that its address ends in. */
  post: (source: PostOpenSource, hash: string) => void | Promise<void>;
  comment: (commentId: number, owner: CommentOwner) => void | Promise<void>;
  keyClaim: (code: string, call: { wasDeferred: boolean; isNewAccount: boolean }) => void;
}

function notYet(what: string): void {
  logger.warning('Nothing opens this kind of link yet.', { what });
  showNotYet();
}

/** What links open that is no page of its own. The features put themselves in. */
export const openers: Openers = {
  post: (source, postHash) => void openPostPage(source, { postHash }),
  comment: () => notYet('comment'),
  keyClaim: () => notYet('key'),
};
