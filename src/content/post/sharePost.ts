import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { siteBaseUrl } from '@/platform/addresses';
import { shareLink } from '@/platform/share';

/** The site gives the addresses of its own pages without itself. */
const wholeAddress = (url: string) => (url.startsWith('/') ? `${siteBaseUrl}${url}` : url);

export const sharePost = (post: Ref<EmberlitPost>): Promise<void> =>
  shareLink(wholeAddress(post.peek().url)).catch((error) => showErrorGrowl(error));
