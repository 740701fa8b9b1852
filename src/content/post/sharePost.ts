import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { shareSitePage } from '@/ui/links/shareAddress';

export const sharePost = (post: Ref<EmberlitPost>): Promise<void> => shareSitePage(post.peek().url);
