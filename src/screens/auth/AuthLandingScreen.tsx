/*
 * Shows signed-out people the ways to join, with the way to log in as the footer of the frame. Two
 * effects run on mount, one to load the inviter and one for an early tap, and the page is drawn
 * without waiting for them. The header follows the inviter ref of the account service.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { InviterHeader } from '@/content/user/InviterHeader';
import { openJoinPage, openLoginPage } from '@/pages/auth';
import { AccountService } from '@/services/account/AccountService';
import { loadInviterUser } from '@/services/account/invitation';
import { brandLogo } from '@/ui/assets/brand';
import { AppButton } from '@/ui/button/AppButton';
import { BundledImage } from '@/ui/image/BundledImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { AuthPageFrame } from './AuthPageFrame';
import { AuthTermsLine, AuthTitle } from './AuthTexts';
import { repeatEarlyTap } from './earlyTap';
import { SocialSignInButtons } from './SocialSignInButtons';

/** The first page for people who aren't signed in. `landing.html` looks the same. */
export function AuthLandingScreen() {
  // `void` drops the promise, since an effect may return nothing but a cleanup function.
  useEffect(() => void loadInviterUser(), []);
  // Passed as the effect itself, so what it returns is React's to call as the cleanup.
  useEffect(repeatEarlyTap, []);
  // While this is empty the logo and title are shown; a user that arrives later puts the inviter's
  // header in their place.
  const inviter = useReactive(() => AccountService.instance.inviteUserRef.value);
  return (
    <AuthPageFrame showAppBar={false} footer={<LogInLine />}>
      <View style={styles.column}>
        {inviter ? (
          <InviterHeader user={inviter} purpose="join" />
        ) : (
          <View style={styles.brand}>
            <BundledImage source={brandLogo} style={styles.logo} />
            <AuthTitle>Join Quorvel</AuthTitle>
          </View>
        )}
        <View style={styles.ways}>
          <SocialSignInButtons />
          <AppButton
            label="Sign up with email"
            variant="solid"
            block
            icon="email"
            style={styles.button}
            onPress={() => void openJoinPage()}
          />
        </View>
        <AuthTermsLine />
      </View>
    </AuthPageFrame>
  );
}

function LogInLine() {
  // The inset is added to the padding: with an inset of 34 the bottom gets 66. `paddingBottom`
  // wins over the `padding` of the footer style, so the 32 is repeated there and both change
  // together.
  const { bottom } = useSafeAreaInsets();
  return (
    <Tappable
      aria-label="Log in"
      onPress={() => void openLoginPage()}
      style={[styles.footer, { paddingBottom: 32 + bottom }]}
    >
      <AppText color="fgMuted" align="center">
        Already have an account?{' '}
        <TextSpan color="foreground" weight={700}>
          Log in
        </TextSpan>
      </AppText>
    </Tappable>
  );
}

/**
 * The gap of `column` and the top margin of `ways` add up, which leaves 40 between the header and
 * the buttons.
 */
const styles = StyleSheet.create({
  column: { flex: 1, justifyContent: 'center', gap: 20 },
  brand: { alignItems: 'center', gap: 20 },
  logo: { width: 68, height: 72 },
  ways: { marginTop: 20, gap: 6 },
  button: { minHeight: 44 },
  footer: { padding: 32, gap: space.sm },
});
