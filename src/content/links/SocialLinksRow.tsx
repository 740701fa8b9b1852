/*
 * Turns an owner, their accounts and their channels into a wrapping row of buttons. The refs are
 * read here, while `socialLinks` gets plain models and decides which links appear and in what
 * order.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Game, LinkedAccountModel, User, YoutubeChannel } from '@/models';
import { IconLabelButton } from '@/ui/button/IconLabelButton';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';
import { socialLinks } from './socialLinkList';

interface SocialLinksRowProps {
  owner: Ref<User> | Ref<Game>;
  accounts: readonly Ref<LinkedAccountModel>[];
  youtubeChannels?: readonly Ref<YoutubeChannel>[];
}

/** Links to a user's or a game's accounts elsewhere. */
export function SocialLinksRow({ owner, accounts, youtubeChannels = [] }: SocialLinksRowProps) {
  // The refs are read inside the callback, so that a change to the owner, an account or a channel
  // computes the links anew.
  const links = useReactive(() =>
    socialLinks(
      owner.value,
      accounts.map((account) => account.value),
      youtubeChannels.map((channel) => channel.value),
    ),
  );
  // Without links there is no view at all, so its padding takes no room.
  if (links.length === 0) return null;
  return (
    <View style={styles.links}>
      {links.map((link) => (
        <IconLabelButton key={`${link.icon} ${link.link}`} color="fgMuted" {...link} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  links: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm, paddingHorizontal: space.md },
});
