import { createValueScope, useValueScope } from '@/ui/reactive/ValueScope';
import type { FeedItemController } from '../feed/FeedItemController';

/** Gives the parts of a post's page that page's controller, and with it the post. */
export const PostPageScope = createValueScope<FeedItemController>('PostPage');

export const usePostPage = (): FeedItemController => useValueScope(PostPageScope);
