import { showErrorGrowl } from '@/core/errors';
import { siteBaseUrl } from '@/platform/addresses';
import { shareLink } from '@/platform/share';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';

/** Shares a link, or copies it where there is nothing to share with, and then says so. */
export async function shareAddress(url: string): Promise<void> {
  if ((await shareLink(url)) === 'copied') {
    showGrowlSnackbar('success', { message: 'Copied to clipboard!' });
  }
}

/** Shares one of the site's own pages, whose addresses it gives without itself. */
export const shareSitePage = (url: string): Promise<void> =>
  shareAddress(url.startsWith('/') ? siteBaseUrl + url : url).catch((error) =>
    showErrorGrowl(error),
  );
