import { loggableAddress } from '@/core/address';
import { trackEvent } from '@/core/analytics';
import { AppLogger } from '@/core/logger';
import { openAddress } from '@/platform/openAddress';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';

const logger = new AppLogger('Routing');

/** Those that lead to a person or a page. Script and local addresses never open anywhere. */
const openSchemes = /^(https?|mailto|tel|sms):/i;

/** As it will be read, without a name before the host, which could pass for the host itself. */
function plainAddress(link: string): string {
  try {
    const url = new URL(link.replace(/^http:/i, 'https:'));
    url.username = '';
    url.password = '';
    return url.href;
  } catch {
    return link;
  }
}

const REST_SHOWN = 60;

/** Whom it leads to in full, and the beginning of the rest, which could fill the screen. */
function shortAddress(address: string): string {
  const [place = ''] = /^[a-z]+:(\/\/[^/?#]*)?/i.exec(address) ?? [];
  const shown = place.length + REST_SHOWN;
  return address.length > shown ? `${address.slice(0, shown)}...` : address;
}

interface ExternalLinkOptions {
  /** Asks first, since the link leads out of the app. */
  confirm?: boolean;
}

export async function openExternalLink(
  link: string,
  { confirm = true }: ExternalLinkOptions = {},
): Promise<void> {
  const address = plainAddress(link);
  const canOpen = openSchemes.test(address);
  if (confirm && canOpen) {
    const message = `Are you sure you want to go to this page?\n\n${shortAddress(address)}`;
    if (!(await showConfirmDialog({ message }))) return;
  }
  let event = 'external_link';
  try {
    if (!canOpen) throw new Error('Unsupported Uri');
    await openAddress(address);
  } catch (error) {
    event += '_fail';
    const uri = loggableAddress(address);
    logger.severe('Failed navigating to an external link.', error, { uri });
  }
  trackEvent(event, { uri: address });
}
