/*
 * Asks for an email or username and has the site send a login link to the account's address. The
 * form posts that one field; success flips a flag that swaps the whole page for a confirmation,
 * while a refusal shows a growl. One refusal reason gets its own growl, which can be tapped to go
 * and sign up.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { openJoinPage } from '@/pages/auth';
import { useCloser } from '@/routes/back';
import { popToRootRoute } from '@/routes/pushRoute';
import { AppButton } from '@/ui/button/AppButton';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { useForm } from '@/ui/forms/useForm';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { AuthPageFrame } from './AuthPageFrame';
import { AuthNews, AuthTitle } from './AuthTexts';

export function ForgotPasswordScreen() {
  // Nothing sets it back to false, so another request needs a fresh visit to the page.
  const [sent, setSent] = useState(false);
  const { form, email } = useForm(() => {
    const form = new AppForm({
      submitUrl: '/web/auth/retrieve',
      onSubmitSuccess: () => setSent(true),
      // Only 'invalid-email' leads to the sign-up offer; any other reason, or none, gets a growl
      // without a message of its own.
      onSubmitError: ({ reason }) =>
        reason === 'invalid-email' ? offerToJoin() : showGrowlSnackbar('error'),
    });
    // One field takes both emails and usernames, so it has no pattern to match; whether it belongs
    // to an account is for the site to say.
    return { form, email: form.field<string>('email', { trims: true }) };
  });
  if (sent) return <CredentialsSent />;
  return (
    <AuthPageFrame name="Trouble logging in?">
      <AppFormScaffold form={form}>
        <View style={styles.column}>
          <AuthTitle size={26}>Trouble logging in?</AuthTitle>
          <View style={styles.input}>
            <AppFormTextInput
              field={email}
              label="Email or Username"
              inputMode="email"
              autoComplete="username"
              autoCapitalize="none"
              autoCorrect={false}
              enterKeyHint="send"
              onSubmitEditing={() => void form.submit()}
            />
            <AppText color="fgMuted">
              Enter the email address or username on your account and we'll send you a link to get
              into your account.
            </AppText>
          </View>
          <AppFormSubmitButton form={form} label="Send Login Link" block showWhenClean />
          <AppButton label="Cancel" onPress={popToRootRoute} />
        </View>
      </AppFormScaffold>
    </AuthPageFrame>
  );
}

/**
 * The tap does the work, so somebody who only mistyped can ignore the growl and correct the field.
 */
function offerToJoin(): void {
  showGrowlSnackbar('error', {
    message: "Hmm, we couldn't find you in our system. Maybe you didn't sign up yet?",
    onTap: () => {
      // Pops first, so that the sign-up page lies on the root page and going back from it doesn't
      // return to this form.
      popToRootRoute();
      void openJoinPage();
    },
  });
}

/**
 * Rendered in place of the form without pushing a route, so there is no form page beneath it to go
 * back to.
 */
function CredentialsSent() {
  const close = useCloser();
  return (
    <AuthPageFrame>
      <View style={styles.column}>
        <View style={styles.sent}>
          <AuthNews
            title="Credentials Sent"
            text="We've sent information on how to log in to the email address on your account."
          />
          <AppText color="fgMuted">
            If you don't see our email within 10 minutes, please check your spam folder. It might
            have been gobbled up!
          </AppText>
        </View>
        <AppButton label="Go Back" variant="solid" onPress={() => close()} />
      </View>
    </AuthPageFrame>
  );
}

const styles = StyleSheet.create({
  column: { gap: 20 },
  sent: { gap: space.sm },
  input: { gap: space.sm, marginTop: 20 },
});
