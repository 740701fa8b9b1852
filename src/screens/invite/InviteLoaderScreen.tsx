import { useContext, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { classifyError, ErrorControllerIssue, showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import { openUserProfile } from '@/pages/profiles';
import type { AppRoute } from '@/routes/AppRoute';
import { RouteContext } from '@/routes/back';
import { closeRoute } from '@/routes/pushRoute';
import { AccountService } from '@/services/account/AccountService';
import { fetchInvitingUser } from '@/services/account/invitation';
import { PageFrame } from '@/ui/layout/PageFrame';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { showFollowPrompt } from './showFollowPrompt';

const UNKNOWN = "We couldn't find anyone with that username.";

/** Finds out who sent an invitation, and makes way for them. */
export function InviteLoaderScreen({ username }: { username: string }) {
  const route = useContext(RouteContext);
  useEffect(() => {
    if (route) void resolveInviteLink(username, route);
  }, [username, route]);
  return (
    <PageFrame>
      <View style={styles.middle}>
        <LoadingMascot />
        <AppText color="fgMuted">{`Looking for @${username}...`}</AppText>
      </View>
    </PageFrame>
  );
}

async function resolveInviteLink(username: string, page: AppRoute): Promise<void> {
  // If the user goes back meanwhile, no page opens and no error is shown.
  const leave = () => closeRoute(page);
  try {
    const inviter = await fetchInvitingUser(username);
    if (!inviter) throw ErrorControllerIssue.notFound;
    if (leave()) welcomeFrom(inviter);
  } catch (error) {
    if (!leave()) return;
    const isUnknown = classifyError(error) === ErrorControllerIssue.notFound;
    showErrorGrowl(error, isUnknown ? { message: UNKNOWN } : {});
  }
}

function welcomeFrom(inviter: Ref<User>): void {
  const account = AccountService.instance;
  if (!account.isLoggedIn) account.inviteUserRef.set(inviter);
  else if (!isCurrentUser(inviter.peek())) {
    void openUserProfile({ user: inviter });
    if (!inviter.peek().isFollowing) void showFollowPrompt(inviter);
  }
}

const styles = StyleSheet.create({
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.lg },
});
