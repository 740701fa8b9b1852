import { defineHook } from '@/core/hook';

export interface LinkOptions {
  /** Asks before a link leads out of the app. */
  confirm?: boolean;
}

/** Follows a link to wherever it leads: a page of the app, or one of the web. */
export const openLink =
  defineHook<(address: string, options?: LinkOptions) => Promise<void>>('openLink');

/** Schemes that need no host. */
const HOSTLESS = /^(mailto|tel|sms):/i;

/** Makes a whole address of a link that a user wrote. Only a scheme at its start counts as one. */
export function completeAddress(text: string): string | null {
  const written = text.trim();
  const hasScheme = /^\w+:\/\//.test(written) || HOSTLESS.test(written);
  const address = hasScheme
    ? written
    : written.startsWith('//')
      ? `https:${written}`
      : `http://${written}`;
  try {
    return new URL(address) && address;
  } catch {
    return null;
  }
}

export async function openLinkText(text: string): Promise<void> {
  const address = completeAddress(text);
  if (address) await openLink(address);
}
