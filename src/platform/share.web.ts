import { copyText } from './clipboard';

/** Desktop browsers often have nothing to share with; then the link is copied. */
export async function shareLink(url: string): Promise<void> {
  if (!('share' in navigator)) return copyText(url);
  await navigator.share({ url }).catch((error) => {
    if (error.name !== 'AbortError') throw error;
  });
}
