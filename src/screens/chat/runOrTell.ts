import { showErrorGrowl } from '@/core/errors';
import { PhoenixException } from '@/realtime/phoenix/errors';

/** Asks the site for something over the live connection. False: it didn't get through, and the user knows. */
export async function runOrTell<Channel>(
  channel: Channel | null | undefined,
  ask: (channel: Channel) => Promise<unknown>,
): Promise<boolean> {
  try {
    if (!channel) throw new PhoenixException();
    await ask(channel);
    return true;
  } catch (error) {
    showErrorGrowl(error);
    return false;
  }
}
