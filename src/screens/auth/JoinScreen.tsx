/*
 * Signs up a new member by email and waits until the address is confirmed. The form checks its
 * fields, adds a push token just before sending and keeps the username and password aside; on
 * success these become the screen's state, which swaps the form for the waiting view. That view
 * polls the site and, when the poll completes, logs in with the kept credentials and opens
 * onboarding. The credentials therefore have to stay in memory until that login.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { InviterHeader } from '@/content/user/InviterHeader';
import {
  trackEmailValidation,
  trackEmailValidationFailure,
  trackJoinFailure,
  trackSignUp,
} from '@/core/analytics';
import { apiPath, apiRequest } from '@/core/api';
import { sleep } from '@/core/async';
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { randomAlphanumericString } from '@/core/randomText';
import { openOnboardingPage } from '@/pages/auth';
import { readPushToken } from '@/platform/pushToken';
import { AccountService } from '@/services/account/AccountService';
import { saveJoinOptions } from '@/services/config/RemoteConfigService';
import { AppButton } from '@/ui/button/AppButton';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { CredentialForm } from '@/ui/forms/CredentialForm';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { useForm } from '@/ui/forms/useForm';
import {
  availabilityValidator,
  emailPattern,
  hyphenUnderscorePattern,
  isTaken,
  maxLengthValidator,
  minLengthValidator,
  patternValidator,
} from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { PollingView } from '@/ui/polling/PollingView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { AuthPageFrame } from './AuthPageFrame';
import { AuthNews, AuthTitle } from './AuthTexts';
import { checkSignIn } from './checkSignIn';
import { PasswordInput, UsernameInput } from './credentialInputs';

const logger = new AppLogger('AccountService');
const TOKEN_LENGTH = 128;
const POLL_MS = 5000;
/**
 * The longest that a sign-up is held up by the push token, in milliseconds.
 */
const PUSH_TOKEN_MS = 5000;

/**
 * The label is the field's name, such as "email", and ends the path. The validators and findJoined
 * ask the same address, so they agree on what taken means.
 */
const checkPathOf = (label: string) => apiPath`/web/auth/check-field-availability/${label}`;

const isFree = (label: string) => availabilityValidator({ checkPath: checkPathOf(label), label });

/**
 * Finds an account whose answer got lost: username and email were free a moment ago, so if both are
 * taken now, it was made.
 */
async function findJoined(values: JsonMap): Promise<JsonMap | null> {
  // Both are asked at once, and both must be taken. If only one is, somebody else may hold it, so
  // null says that no account was found. An empty map is enough for a find, because the success
  // handler doesn't read the answer.
  const taken = ['username', 'email'].map((name) => isTaken(checkPathOf(name), values[name]));
  return (await Promise.all(taken)).every(Boolean) ? {} : null;
}

function makeJoinForm(onSent: (account: JsonMap) => void) {
  // Filled before each submit and handed over on success. It comes from the values sent and not
  // from the answer, which may be findJoined's empty map.
  let account: JsonMap = {};
  const form = new AppForm({
    submitUrl: '/web/auth/join-mobile',
    onBeforeSubmit: async (values) => {
      account = { username: values.username, password: values.password };
      // Added to the values directly, as no field holds it. The submit waits here, so
      // findPushToken must neither reject nor hang.
      values.fcmToken = await findPushToken();
      return true;
    },
    findAnswer: findJoined,
    onSubmitError: tellRefusal,
    onSubmitSuccess: () => {
      trackSignUp('email');
      onSent(account);
    },
  });
  // Made along with the form rather than at each submit, so a second try carries the same token.
  form.field<string>('clientToken', { initialValue: randomAlphanumericString(TOKEN_LENGTH) });
  return {
    form,
    email: form.field<string>('email', {
      trims: true,
      initialValue: '',
      validators: [patternValidator(emailPattern)],
      asyncValidators: [isFree('email')],
    }),
    username: form.field<string>('username', {
      trims: true,
      initialValue: '',
      validators: [
        minLengthValidator(3),
        maxLengthValidator(30),
        patternValidator(hyphenUnderscorePattern),
      ],
      asyncValidators: [isFree('username')],
    }),
    password: form.field<string>('password', {
      initialValue: '',
      validators: [minLengthValidator(4), maxLengthValidator(300)],
    }),
  };
}

/**
 * Empty where the phone gets none, as without Google's services, or waits for it in vain. Each login
 * tells it to the site as well.
 */
async function findPushToken(): Promise<string> {
  // A failed read becomes an empty string before the race; otherwise its rejection would reject
  // the race and, with it, onBeforeSubmit.
  const token = readPushToken().catch((error) => {
    logger.warning('Failed to get the push token during sign-up.', { error: String(error) });
    return '';
  });
  // Whichever settles first counts. A token that takes 6 seconds loses to the 5-second sleep, and
  // the sign-up goes on with an empty string.
  return Promise.race([token, sleep(PUSH_TOKEN_MS).then(() => '')]);
}

/**
 * Errors that aren't a map are treated as none, so a refusal of another shape still gets tracked
 * and shown.
 */
function tellRefusal(payload: JsonMap): void {
  const errors = isMap(payload.errors) ? payload.errors : {};
  const taken = 'Oh no, someone already registered with your email or username! Gotta go fast.';
  // The order decides, as the first flagged reason wins: with username and rate-limit both true,
  // the username message is shown.
  const messages: [reason: string, message: string][] = [
    ['token', 'Oh no, your sign-up session has expired!'],
    ['email', taken],
    ['username', taken],
    ['rate-limit', 'You must wait 15 minutes before creating another account.'],
  ];
  // Only a strict true counts as flagged. Without a match the empty array leaves both reason and
  // message undefined, and that is what the tracking and the growl are given.
  const [reason, message] = messages.find(([key]) => errors[key] === true) ?? [];
  trackJoinFailure(reason);
  showGrowlSnackbar('error', { message });
}

export function JoinScreen() {
  const [account, setAccount] = useState<JsonMap | null>(null);
  // setAccount serves as the form's onSent, so a successful submit is what puts the waiting view
  // in place of the form.
  const parts = useForm(() => makeJoinForm(setAccount));
  return (
    <AuthPageFrame name="Sign up">
      {account ? <WaitForEmail account={account} /> : <JoinForm {...parts} />}
    </AuthPageFrame>
  );
}

type JoinFormParts = ReturnType<typeof makeJoinForm>;

function JoinForm({ form, email, username, password }: JoinFormParts) {
  // Read reactively, so an inviter who becomes known after the page has opened still replaces the
  // plain title.
  const inviter = useReactive(() => AccountService.instance.inviteUserRef.value);
  return (
    <CredentialForm>
      <AppFormScaffold form={form}>
        <View style={styles.form}>
          <View style={styles.title}>
            {inviter ? (
              <InviterHeader user={inviter} purpose="join" />
            ) : (
              <AuthTitle>Join Quorvel</AuthTitle>
            )}
          </View>
          <AppFormTextInput
            field={email}
            label="Email"
            inputMode="email"
            autoComplete="email"
            autoCapitalize="none"
            autoCorrect={false}
            enterKeyHint="next"
            submitBehavior="submit"
            onSubmitEditing={() => username.input.current?.focus()}
          />
          <UsernameInput field={username} isNew onEnter={() => password.input.current?.focus()} />
          <PasswordInput field={password} isNew onEnter={() => void form.submit()} />
          <AppFormSubmitButton form={form} label="Sign Up" block showWhenClean />
        </View>
      </AppFormScaffold>
    </CredentialForm>
  );
}

/** The account exists once its owner has opened the link in the e-mail. */
function WaitForEmail({ account }: { account: JsonMap }) {
  // Stays true even when the login fails, so polling isn't taken up again and the button remains
  // for another try.
  const [isConfirmed, setConfirmed] = useState(false);
  const [isBusy, setBusy] = useState(false);
  const completeJoinAfterPoll = async () => {
    // Takes PollingView off the page, so that a further poll doesn't start a second login beside
    // this one.
    setConfirmed(true);
    setBusy(true);
    try {
      // Logs in with what was typed into the form, so the member needn't enter it again. The check
      // comes before the tracking, so that a refused login isn't counted as a validation.
      checkSignIn(await apiRequest('/web/auth/login', { data: account }));
      trackEmailValidation('poller');
      await saveJoinOptions();
      void openOnboardingPage({ afterSignUp: true });
    } catch {
      trackEmailValidationFailure('poller');
      showGrowlSnackbar('error', { message: "Couldn't log you in for some reason." });
      // Only a failure frees the button. After a success it keeps its loading state while
      // onboarding opens.
      setBusy(false);
    }
  };
  const title = 'Almost there, human!';
  if (isConfirmed) {
    return (
      <View style={styles.form}>
        <AuthTitle size={26}>{title}</AuthTitle>
        <AppButton
          label="Login"
          variant="solid"
          primary
          block
          loading={isBusy}
          onPress={() => void completeJoinAfterPoll()}
        />
      </View>
    );
  }
  return (
    <PollingView
      path={apiPath`/web/auth/poll-authorized/${String(account.username)}`}
      interval={POLL_MS}
      onComplete={() => void completeJoinAfterPoll()}
    >
      <View style={styles.texts}>
        <AuthNews
          title={title}
          text="Before you can log in to Quorvel, you need to verify the email address on your account."
        />
        <AppText>
          We've sent you an email with instructions on how to authorize your account.
        </AppText>
        <AppText color="fgMuted">
          If you don't see an email within 10 minutes, please check your spam folder. It might have
          gobbled it up.
        </AppText>
        <AppText color="fgMuted">
          Note that you have a week to authorize your account. After that, it will be deleted and
          you'll have to sign up again.
        </AppText>
      </View>
    </PollingView>
  );
}

const styles = StyleSheet.create({
  form: { gap: 20 },
  title: { paddingBottom: 20 },
  texts: { gap: space.sm },
});
