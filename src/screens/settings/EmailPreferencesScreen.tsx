import { StyleSheet, View } from 'react-native';
import { apiRequest } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import { PayloadError } from '@/core/failures';
import { checkPayloadSuccess } from '@/core/payload';
import { Ref } from '@/core/ref';
import { User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { AppButton } from '@/ui/button/AppButton';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { FormScroller } from '@/ui/forms/FormScroller';
import { FormSwitch } from '@/ui/forms/inputs/SwitchRow';
import { useForm } from '@/ui/forms/useForm';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

const getsEmails = () => currentUserRef.value?.value.newsletter === true;

/** Whether the site writes to the signed-in user, and about what. */
export function EmailPreferencesScreen() {
  const { form, address, news, recommendations, isSwitching, switchEmails } =
    useForm(makeEmailForm);
  const view = useReactive(() => ({
    address: address.value.value ?? '',
    isOn: getsEmails(),
    isBusy: isSwitching.value,
  }));
  return (
    <PageFrame title="Email Preferences" actions={<AppFormSubmitButton form={form} label="Save" />}>
      <AppFormScaffold form={form}>
        <FormScroller contentContainerStyle={styles.page}>
          <View style={styles.section}>
            <SectionHeader title="Email Address" size={19} />
            <AppText color="fgMuted" selectable>
              {view.address}
            </AppText>
            <View style={styles.toggle}>
              <AppText color="fgMuted" style={styles.state}>
                {`Emails are currently turned ${view.isOn ? 'on' : 'off'}.`}
              </AppText>
              <AppButton
                label={`Turn ${view.isOn ? 'off' : 'on'} emails`}
                variant="outline"
                disabled={view.isBusy}
                onPress={() => void switchEmails()}
              />
            </View>
          </View>
          <View style={styles.section}>
            <SectionHeader title="Updates from Quorvel" keepTitle size={19} />
            {view.isOn ? (
              <>
                <FormSwitch
                  field={news}
                  label="News and product changes"
                  description="Get emails about new features and changes to Quorvel."
                />
                <FormSwitch
                  field={recommendations}
                  label="Suggestions and recommendations"
                  description="Get email recommendations about content on Quorvel that we think you might like."
                />
              </>
            ) : (
              <AppText color="fgMuted">Enable email notifications for more options.</AppText>
            )}
          </View>
        </FormScroller>
      </AppFormScaffold>
    </PageFrame>
  );
}

function makeEmailForm() {
  const isSwitching = new Ref(false);
  const form = new AppForm({
    loadUrl: '/web/dash/email-preferences',
    submitUrl: '/web/dash/email-preferences/save',
    popOnSuccess: true,
    onLoad: (payload) => {
      const user = User.registerNullable(payload.user)?.peek();
      if (!user) throw new PayloadError('The answer told nothing of the user.');
      address.load(user.emailAddress);
      loadTopics(user);
    },
    onSubmitSuccess: ({ user }) => {
      User.registerNullable(user);
      showGrowlSnackbar('success', {
        message: 'Your email preferences were successfully updated',
      });
    },
    onSubmitError: () => showErrorGrowl(new PayloadError('Something went wrong.')),
  });
  // Only shown here, and sent back as it came.
  const address = form.field<string>('email_address', { initialValue: '' });
  const news = form.field<boolean>('notify_qv_news', { initialValue: true });
  const recommendations = form.field<boolean>('notify_qv_recommendations', { initialValue: true });
  const loadTopics = ({ notifyQvNews, notifyQvRecommendations }: User) => {
    news.load(notifyQvNews);
    recommendations.load(notifyQvRecommendations);
  };

  const switchEmails = async () => {
    isSwitching.set(true);
    try {
      const payload = await apiRequest('/web/dash/email-preferences/toggle-emails', {
        data: { state: !getsEmails() },
      });
      checkPayloadSuccess(payload);
      const user = User.registerNullable(payload.user)?.peek();
      if (user && !getsEmails()) loadTopics(user);
    } catch (error) {
      showErrorGrowl(error);
    } finally {
      isSwitching.set(false);
    }
  };
  return { form, address, news, recommendations, isSwitching, switchEmails };
}

const styles = StyleSheet.create({
  page: { padding: space.lg, gap: space.xl },
  section: { gap: space.sm },
  toggle: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingTop: space.md },
  state: { flex: 1 },
});
