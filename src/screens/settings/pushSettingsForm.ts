import { getPayloadList, getPayloadMap, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { pushNotificationChannels } from '@/services/messaging/notificationChannels';
import { AppForm } from '@/ui/forms/AppForm';
import type { FormField } from '@/ui/forms/FormField';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';

const PREFIX = 'setting_';

/** The form for the site's notifications, with a switch for each kind that the site offers. */
export function makePushSettingsForm() {
  const switches = new Ref<FormField<boolean>[]>([]);
  const form = new AppForm({
    loadUrl: '/web/dash/push_settings/fetch',
    submitUrl: '/web/dash/push_settings/save',
    onLoad: (payload) => {
      const offered = getPayloadList(payload.allSettings, payloadTypes.text);
      if (offered.length === 0) {
        showGrowlSnackbar('error');
        form.close();
        return;
      }
      const { id: _, ...saved } = getPayloadMap(payload.settings);
      // In the order of the saved ones; what the site has no answer for is on.
      const isOn = new Map(Object.entries(saved).map(([key, on]) => [sentName(key), on !== false]));
      for (const name of offered.map(sentName)) if (!isOn.has(name)) isOn.set(name, true);
      switches.set(
        [...isOn].map(([name, initialValue]) => form.field<boolean>(name, { initialValue })),
      );
    },
    onSubmitSuccess: () =>
      showGrowlSnackbar('success', {
        message: 'Your notification preferences were successfully updated',
      }),
  });
  return { form, switches };
}

const sentName = (key: string) => (key.startsWith(PREFIX) ? key : PREFIX + key);

/** The name of a setting. For one that the app doesn't know yet it is made from its key. */
export function describePushSetting(name: string): { label: string; description?: string } {
  const key = name.replaceAll(PREFIX, '');
  const channel = pushNotificationChannels.find(({ id }) => id === key);
  if (channel) return { label: channel.name, description: channel.description };
  const words = name.replace(/(setting)?_/g, ' ').trim();
  return { label: words.charAt(0).toUpperCase() + words.slice(1).toLowerCase() };
}
