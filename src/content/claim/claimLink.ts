import { siteBaseUrl } from '@/platform/addresses';

/** The code of a claim link of this site, wherever in the text that stands. */
export function claimCodeIn(text: string, site = siteBaseUrl): string | null {
  const host = site.replace(/^https?:\/\/(www\.)?/, '').replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
  const link = new RegExp(`(?<![\\w.-])(?:www\\.|development\\.)?${host}/x/claim/([\\w-]+)`);
  return link.exec(text)?.[1] ?? null;
}
