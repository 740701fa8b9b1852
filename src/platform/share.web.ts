import { copyText } from './clipboard';

/** It was closed, or a first tap has opened it already. */
const HARMLESS = ['AbortError', 'InvalidStateError'];

/** Desktop browsers often have nothing to share with; then the link is copied. */
export async function shareLink(url: string): Promise<'offered' | 'copied'> {
  if (!('share' in navigator)) {
    await copyText(url);
    return 'copied';
  }
  await navigator.share({ url }).catch((error) => {
    if (!HARMLESS.includes(error.name)) throw error;
  });
  return 'offered';
}
