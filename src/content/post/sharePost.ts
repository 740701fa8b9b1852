import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { siteBaseUrl } from '@/platform/addresses';
import { shareAddress } from '@/ui/links/shareAddress';

/** The site gives the addresses of its own pages without itself. */
const wholeAddress = (url: string) => (url.startsWith('/') ? `${siteBaseUrl}${url}` : url);

export const sharePost = (post: Ref<EmberlitPost>): Promise<void> =>
  shareAddress(wholeAddress(post.peek().url)).catch((error) => showErrorGrowl(error));
