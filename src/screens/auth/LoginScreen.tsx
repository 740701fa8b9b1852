/*
 * Logs in with username and password, and offers password help and social sign-in below. The form
 * is built together with a small reader that asks the site for the number of attempts; both share
 * one variable, so a refusal quotes the latest known number. Success needs the account service to
 * be logged in as well as an answer that isn't a refusal, and ends in finishSignIn. A refusal is
 * explained and puts the cursor back into the password.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { trackLogin, trackLoginFailure } from '@/core/analytics';
import { apiRequest } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import { openForgotPasswordPage } from '@/pages/auth';
import { AccountService } from '@/services/account/AccountService';
import { finishSignIn } from '@/services/account/afterAuth';
import { AppButton } from '@/ui/button/AppButton';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { CredentialForm } from '@/ui/forms/CredentialForm';
import { useForm } from '@/ui/forms/useForm';
import {
  hyphenUnderscorePattern,
  maxLengthValidator,
  patternValidator,
} from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { AuthPageFrame } from './AuthPageFrame';
import { AuthTermsLine, AuthTitle } from './AuthTexts';
import { PasswordInput, UsernameInput } from './credentialInputs';
import { SocialSignInButtons } from './SocialSignInButtons';

/**
 * Quoted in the refusal until the site has given its own number, and for good if it gives none.
 */
const ATTEMPTS = 5;

function makeLoginForm() {
  let attempts = ATTEMPTS;
  // Nobody has to wait for it: it only says more about a refusal.
  const readAttempts = async () => {
    // Same address as the form's submit, but called without data and only for the attempts in its
    // answer.
    const payload = await apiRequest('/web/auth/login');
    // A missing, fractional or text value is passed over and leaves the earlier number: 3 replaces
    // 5, but "3" doesn't.
    if (Number.isInteger(payload.attempts)) attempts = payload.attempts as number;
  };
  const form = new AppForm({
    submitUrl: '/web/auth/login',
    // The site names who is signed in beside this.
    isSuccess: ({ success }) => success !== false && AccountService.instance.isLoggedIn,
    // password is declared further down, which works because this runs only after makeLoginForm
    // has got that far. The number of attempts is read at the time of the refusal, not when the
    // form is made.
    onSubmitError: (payload) => {
      tellRefusal(payload, attempts);
      password.input.current?.focus();
    },
    onSubmitSuccess: () => {
      trackLogin('email');
      finishSignIn();
    },
  });
  const username = form.field<string>('username', {
    trims: true,
    validators: [maxLengthValidator(30), patternValidator(hyphenUnderscorePattern)],
  });
  const password = form.field<string>('password', { validators: [maxLengthValidator(300)] });
  return { form, username, password, readAttempts };
}

/**
 * Two reasons have a text. Any other, or none, finds nothing under its string form and leaves the
 * message undefined; it is tracked all the same.
 */
function tellRefusal({ reason }: JsonMap, attempts: number): void {
  trackLoginFailure(reason);
  const messages: Partial<Record<string, string>> = {
    'invalid-login': `Incorrect username or password.\nPlease note, after ${attempts} incorrect login attempts you will be locked out of your account for 1 hour.`,
    'blocked-login':
      "Whoa, there! You've tried to log in too many times and just straight up failed. You'll have to cool down a bit before trying again.",
  };
  showGrowlSnackbar('error', { message: messages[String(reason)] });
}

export function LoginScreen() {
  const { form, username, password, readAttempts } = useForm(makeLoginForm);
  // A failure is swallowed, as the default number will do. The void makes the effect return
  // undefined, since React would take a returned value for its cleanup function.
  useEffect(() => void readAttempts().catch(() => {}), [readAttempts]);
  return (
    <AuthPageFrame name="Log in">
      <CredentialForm>
        <AppFormScaffold form={form}>
          <View style={styles.column}>
            <View style={styles.title}>
              <AuthTitle>Login to Quorvel</AuthTitle>
            </View>
            <UsernameInput field={username} onEnter={() => password.input.current?.focus()} />
            <PasswordInput field={password} onEnter={() => void form.submit()} />
            <AppFormSubmitButton form={form} label="Login" block showWhenClean />
            <AppButton label="Trouble logging in?" onPress={() => void openForgotPasswordPage()} />
            <OrDivider />
            <SocialSignInButtons />
            <AuthTermsLine />
          </View>
        </AppFormScaffold>
      </CredentialForm>
    </AuthPageFrame>
  );
}

/** Between two ways to do the same. */
function OrDivider() {
  const { faint } = usePalette();
  // One element placed twice. Both copies grow equally, which keeps the word between them in the
  // middle.
  const line = <View style={[styles.line, { backgroundColor: faint }]} />;
  return (
    <View style={styles.divider}>
      {line}
      <AppText variant="labelMedium" color="fgMuted">
        OR
      </AppText>
      {line}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 20 },
  title: { paddingBottom: 20 },
  divider: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  line: { flex: 1, height: 1 },
});
