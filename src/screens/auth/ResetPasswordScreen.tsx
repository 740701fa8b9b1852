/*
 * Lets somebody choose a new password after the key from their link has been checked. Mounting
 * sends the key to the site and shows a spinner until the answer; a good key brings up the form, a
 * bad one a growl and the sign-in pages. The form sends the same key along with the new password
 * and, on success, opens the login page.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { apiPath, apiRequest } from '@/core/api';
import { checkPayloadSuccess } from '@/core/payload';
import { openLoginPage } from '@/pages/auth';
import { useRoute } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';
import { redirectToAuth } from '@/routes/startRoutes';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { CredentialForm } from '@/ui/forms/CredentialForm';
import { useForm } from '@/ui/forms/useForm';
import { maxLengthValidator, minLengthValidator } from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { AuthPageFrame } from './AuthPageFrame';
import { AuthTitle } from './AuthTexts';
import { PasswordInput } from './credentialInputs';

interface ResetPasswordScreenProps {
  userId: number;
  resetKey: string;
}

/** Opened by the link in an e-mail, which works once and not for ever. */
export function ResetPasswordScreen({ userId, resetKey }: ResetPasswordScreenProps) {
  // False both while the check runs and after it has failed, so the form doesn't appear without an
  // accepted key.
  const [keyIsValid, setKeyValid] = useState(false);
  const { id } = useRoute();
  useEffect(() => {
    // Both handlers go into one then, so the second gets only the check's own rejection. A failed
    // request and a refused key end up there alike.
    checkResetKey(userId, resetKey).then(
      () => setKeyValid(true),
      () => {
        // The answer may come after the reader has left. Once this route is no longer found, a
        // growl and a redirect would disturb whatever page is open by then.
        if (!rootNavigator.find(id)) return;
        const message = 'Something was wrong with your password reset link.';
        showGrowlSnackbar('error', { message });
        void redirectToAuth();
      },
    );
  }, [userId, resetKey, id]);
  return (
    <AuthPageFrame>
      {keyIsValid ? (
        <NewPassword userId={userId} resetKey={resetKey} />
      ) : (
        <CircleProgress size={36} />
      )}
    </AuthPageFrame>
  );
}

/**
 * Has no result of its own: resolving means that the key was accepted, so a refusal has to come
 * out of checkPayloadSuccess as a throw.
 */
async function checkResetKey(userId: number, key: string): Promise<void> {
  checkPayloadSuccess(
    await apiRequest(apiPath`/web/auth/check-reset-key/${userId}`, { data: { key } }),
  );
}

function NewPassword({ userId, resetKey }: ResetPasswordScreenProps) {
  const { form, password } = useForm(() => {
    const form = new AppForm({
      submitUrl: apiPath`/web/auth/reset-password/${userId}`,
      // Nobody is signed in by the reset here; the member goes on to the login page and uses the
      // new password there.
      onSubmitSuccess: () => {
        showGrowlSnackbar('success', { message: 'Your password was successfully updated.' });
        void openLoginPage();
      },
      // The site's reason isn't read. Whatever went wrong, the growl is the general one and the
      // form stays for another try.
      onSubmitError: () => showGrowlSnackbar('error'),
    });
    // Has no input on the page. As a field with an initial value it goes out with the password, so
    // the site gets the key again at the reset itself.
    form.field<string>('key', { initialValue: resetKey });
    const validators = [minLengthValidator(4), maxLengthValidator(30)];
    return { form, password: form.field<string>('password', { validators }) };
  });
  return (
    <CredentialForm>
      <AppFormScaffold form={form}>
        <View style={styles.column}>
          <AuthTitle size={26}>Reset Password</AuthTitle>
          <View style={styles.input}>
            <PasswordInput
              field={password}
              isNew
              label="New Password"
              onEnter={() => void form.submit()}
            />
            <AppText color="fgMuted">
              If you'd like to reset your password, enter a new one above.
            </AppText>
          </View>
          <AppFormSubmitButton form={form} label="Reset Password" block showWhenClean />
        </View>
      </AppFormScaffold>
    </CredentialForm>
  );
}

const styles = StyleSheet.create({
  column: { gap: 20 },
  input: { gap: space.sm, marginTop: 20 },
});
