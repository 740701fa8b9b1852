import { copyText } from './clipboard';

/** Desktop browsers often have nothing to share with; then the link is copied. */
export async function shareLink(url: string): Promise<'offered' | 'copied'> {
  if (!('share' in navigator)) {
    await copyText(url);
    return 'copied';
  }
  await navigator.share({ url }).catch((error) => {
    if (error.name !== 'AbortError') throw error;
  });
  return 'offered';
}
