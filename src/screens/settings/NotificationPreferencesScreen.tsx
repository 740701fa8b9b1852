import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppLogger } from '@/core/logger';
import { openAppSettings } from '@/platform/appSettings';
import { onLifecycleChange } from '@/platform/lifecycle';
import {
  areNotificationsAllowed,
  systemSortsNotifications,
} from '@/platform/notificationPermission';
import { AppButton } from '@/ui/button/AppButton';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { FormScroller } from '@/ui/forms/FormScroller';
import { FormSwitch } from '@/ui/forms/inputs/SwitchRow';
import { useForm } from '@/ui/forms/useForm';
import { PageFrame } from '@/ui/layout/PageFrame';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { describePushSetting, makePushSettingsForm } from './pushSettingsForm';

const TITLE = 'Notification Preferences';
const logger = new AppLogger('NotificationPreferences');

/** The page to choose notifications: in the system's settings where it sorts them, else on the site. */
export function NotificationPreferencesScreen() {
  const { isAllowed, check } = useNotificationPermission();
  if (isAllowed === null) return <PageFrame title={TITLE}>{null}</PageFrame>;
  if (isAllowed && !systemSortsNotifications) return <PushSettings />;
  return (
    <PageFrame title={TITLE}>
      <PagedScrollView onRefresh={check}>
        <SystemSettingsHint isAllowed={isAllowed} />
      </PagedScrollView>
    </PageFrame>
  );
}

/** Null until it is known. People change it in the system's settings, and come back. */
function useNotificationPermission() {
  const [isAllowed, setIsAllowed] = useState<boolean | null>(null);
  const check = useCallback(async () => {
    try {
      setIsAllowed(await areNotificationsAllowed());
    } catch (error) {
      logger.severe('Failed to read whether notifications are allowed.', error);
      setIsAllowed(false);
    }
  }, []);
  useEffect(() => {
    void check();
    return onLifecycleChange((state) => {
      if (state === 'resumed') void check();
    });
  }, [check]);
  return { isAllowed, check };
}

const SystemSettingsHint = ({ isAllowed }: { isAllowed: boolean }) => (
  <View style={styles.hint}>
    {!isAllowed && (
      <AppText size={24} align="center" role="heading">
        Looks like notifications are turned off...
      </AppText>
    )}
    <AppText variant="bodyLarge" align="center">
      {isAllowed
        ? 'You can decide which notifications you receive from Quorvel in your system settings.'
        : "In order to get notifications from Quorvel, you'll need to enable them in your system settings."}
    </AppText>
    <AppButton label="Open Settings" variant="outline" onPress={openAppSettings} />
  </View>
);

/** The site's own switches, for all phones of the user. */
function PushSettings() {
  const { form, switches } = useForm(makePushSettingsForm);
  const fields = useRefValue(switches);
  return (
    <PageFrame title={TITLE} actions={<AppFormSubmitButton form={form} label="Save" />}>
      <AppFormScaffold form={form}>
        <FormScroller contentContainerStyle={styles.settings}>
          {fields.map((field) => (
            <FormSwitch key={field.name} field={field} {...describePushSetting(field.name)} />
          ))}
        </FormScroller>
      </AppFormScaffold>
    </PageFrame>
  );
}

const styles = StyleSheet.create({
  hint: { flexGrow: 1, justifyContent: 'center', gap: space.md, padding: space.xl },
  settings: { padding: space.lg, paddingBottom: space.xxl },
});
