/*
 * Opens a sheet with the signed-in user's invite link, which can be copied or shared. The link is
 * built once from the username before the sheet opens and handed down as a plain string, so the
 * sheet itself reads no user state.
 */
import { StyleSheet, View } from 'react-native';
import { apiPath } from '@/core/api';
import { attempt } from '@/core/attempt';
import { AppLogger } from '@/core/logger';
import { currentUserRef } from '@/models/currentUser';
import { siteBaseUrl } from '@/platform/addresses';
import { copyText } from '@/platform/clipboard';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { shareAddress } from '@/ui/links/shareAddress';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

/**
 * Passed to `attempt` together with a few words on what was being done, for both buttons.
 */
const logger = new AppLogger('AccountService');

/** Offers the link through which friends join and follow at once. */
export async function showInviteFriendSheet(): Promise<void> {
  // A ref within a ref: the outer one holds the signed-in user's ref, or nothing while nobody is
  // signed in. `peek` reads both without tracking, as this runs once per call.
  const username = currentUserRef.peek()?.peek().username;
  // Without a username there is no link to offer, so no sheet opens and the promise simply
  // resolves.
  if (!username) return;
  const link = siteBaseUrl + apiPath`/invite/${username}`;
  await showScrollableSheet('invite-friend', () => <InviteFriend link={link} />);
}

function InviteFriend({ link }: { link: string }) {
  const { surface } = usePalette();
  // This catches nothing itself. A failed copy skips the message and reaches the `attempt` that
  // the button wraps around it.
  const copy = async () => {
    await copyText(link);
    showGrowlSnackbar('success', { message: 'Copied invite link to clipboard.' });
  };
  // The box leaves out the scheme to keep the line short, while both buttons use the full link.
  return (
    <View style={styles.column}>
      <IllustrationImage illustration={illustrations.highFive} />
      <AppText variant="titleLarge" size={17} role="heading">
        Your invite link
      </AppText>
      <AppText align="center" color="fgMuted">
        It's dangerous to go alone! Accounts created using your invite link automatically become
        your followers.
      </AppText>
      <View style={[styles.link, { backgroundColor: surface }]}>
        <AppText selectable numberOfLines={1}>
          {link.replace(/^https?:\/\//, '')}
        </AppText>
      </View>
      <View style={styles.buttons}>
        <AppButton
          label="Copy Link"
          variant="outline"
          onPress={() => void attempt(logger, 'copy the invite link', copy)}
        />
        <AppButton
          label="Share"
          variant="solid"
          primary
          onPress={() => void attempt(logger, 'share the invite link', () => shareAddress(link))}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: space.md, padding: space.xl },
  link: { alignSelf: 'stretch', alignItems: 'center', padding: space.md, borderRadius: radius.md },
  buttons: { flexDirection: 'row', gap: space.md },
});
