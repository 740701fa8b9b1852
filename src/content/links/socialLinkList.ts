/*
 * Builds the list of links for an owner in a fixed order: accounts by provider, then channels as
 * they come, then the website. Whatever has nothing to link to becomes `null` on the way and is
 * filtered out at the end.
 */
import type { Game, LinkedAccountModel, User, YoutubeChannel } from '@/models';
import type { IconName } from '@/ui/icons/AppIcon';
import { linkFieldOf } from '@/ui/links/linkFieldOf';

export interface SocialLink {
  icon: IconName;
  label: string;
  link: string;
}

/**
 * Encoding keeps a name within one segment of the path: "a/b" becomes "a%2Fb".
 */
const page = (base: string, name: string) => base + encodeURIComponent(name);

/** How an account is shown, by its provider and in this order. */
const providers: Record<string, (account: LinkedAccountModel) => SocialLink | null> = {
  twitch: ({ name }) => ({
    icon: 'twitch',
    label: name,
    link: page('https://www.twitch.tv/', name),
  }),
  twitter: ({ name }) => ({
    icon: 'twitter-bird',
    label: `@${name}`,
    link: page('https://twitter.com/', name),
  }),
  tumblr: ({ tumblrBlog }) =>
    tumblrBlog && { icon: 'tumblr', label: tumblrBlog.title, link: tumblrBlog.url },
};

/** A user's or a game's accounts elsewhere: one of each kind, channels, their website. */
export function socialLinks(
  owner: User | Game,
  accounts: readonly LinkedAccountModel[],
  channels: readonly YoutubeChannel[],
): SocialLink[] {
  // Walks the providers and not the accounts, so the order of `providers` is the order on screen
  // and accounts of other providers are left out.
  const shown = Object.entries(providers).map(([provider, describe]) => {
    // Of several accounts with one provider the last in the list counts.
    const account = accounts.findLast((one) => one.provider === provider);
    return account ? describe(account) : null;
  });
  const youtube = channels.map(
    ({ title, channelId }): SocialLink => ({
      icon: 'youtube',
      label: title,
      link: page('https://www.youtube.com/channel/', channelId),
    }),
  );
  const site = linkFieldOf(owner);
  const website: SocialLink | null = site?.url
    ? { icon: 'link', label: site.label, link: site.url }
    : null;
  return [...shown, ...youtube, website].filter((link) => link !== null);
}
