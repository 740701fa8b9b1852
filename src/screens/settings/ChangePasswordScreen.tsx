import { StyleSheet } from 'react-native';
import { showErrorGrowl } from '@/core/errors';
import { checkPayloadSuccess } from '@/core/payload';
import { Ref } from '@/core/ref';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { FormScroller } from '@/ui/forms/FormScroller';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { FormFieldGroup } from '@/ui/forms/inputs/FormFieldGroup';
import { useForm } from '@/ui/forms/useForm';
import { maxLengthValidator, minLengthValidator, requiredValidator } from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';

const MISMATCH =
  "The passwords you entered don't match.\nTry re-typing them and make sure they're identical.";

/** Accounts that were made with another service's sign-in have no password yet. */
export function ChangePasswordScreen() {
  const { form, needsOld, oldPassword, password, confirmation } = useForm(makePasswordForm);
  const asksForOld = useRefValue(needsOld);
  return (
    <PageFrame title="Change Password" actions={<AppFormSubmitButton form={form} label="Save" />}>
      <AppFormScaffold form={form}>
        <FormScroller contentContainerStyle={styles.page}>
          {asksForOld && (
            <FormFieldGroup
              label="Old Password"
              help="Please enter your old password for security."
            >
              <AppFormTextInput
                field={oldPassword}
                label="Old Password"
                secret
                autoComplete="current-password"
              />
            </FormFieldGroup>
          )}
          <FormFieldGroup label="New Password">
            <AppFormTextInput
              field={password}
              label="New Password"
              secret
              autoComplete="new-password"
            />
          </FormFieldGroup>
          <FormFieldGroup label="Confirm New Password">
            <AppFormTextInput
              field={confirmation}
              label="Confirm New Password"
              secret
              autoComplete="new-password"
            />
          </FormFieldGroup>
        </FormScroller>
      </AppFormScaffold>
    </PageFrame>
  );
}

function makePasswordForm() {
  const needsOld = new Ref(true);
  const form = new AppForm({
    loadUrl: '/web/dash/account/has-password',
    submitUrl: '/web/dash/account/set-password',
    popOnSuccess: true,
    onLoad: (payload) => {
      checkPayloadSuccess(payload);
      needsOld.set(payload.hasPassword !== false);
    },
    onBeforeSubmit: (values) => {
      delete values.confirm_password;
      return true;
    },
    onSubmitSuccess: () =>
      showGrowlSnackbar('success', { message: 'Your password was successfully updated' }),
    onSubmitError: tellRefusal,
  });
  const short = { initialValue: '', validators: [minLengthValidator(4), maxLengthValidator(30)] };
  const oldPassword = form.field<string>('old_password', {
    initialValue: '',
    optional: true,
    validators: [
      (value) => (needsOld.peek() ? requiredValidator(value) : null),
      minLengthValidator(4),
      maxLengthValidator(300),
    ],
  });
  const password = form.field<string>('password', short);
  const confirmation = form.field<string>('confirm_password', {
    ...short,
    asyncValidators: [async (value) => (value === password.value.peek() ? null : MISMATCH)],
  });
  // They may match by now.
  password.value.addListener(() => void confirmation.validate());
  return { form, needsOld, oldPassword, password, confirmation };
}

function tellRefusal(payload: Parameters<typeof checkPayloadSuccess>[0]): void {
  try {
    checkPayloadSuccess(payload, { old_password: 'The password you entered is invalid.' });
  } catch (error) {
    showErrorGrowl(error);
  }
}

const styles = StyleSheet.create({ page: { padding: space.lg, gap: space.xl } });
