import { fetch } from 'expo/fetch';

/** Where an address leads to, without going there; null when it leads nowhere else. */
export async function readRedirect(
  address: string,
  headers: Record<string, string>,
): Promise<string | null> {
  const { status, headers: answer } = await fetch(address, {
    headers,
    redirect: 'manual',
    credentials: 'omit',
  });
  return status === 301 || status === 302 ? answer.get('location') : null;
}

/** Browsers keep to themselves where a redirect leads. */
export const canReadRedirects = true;
