import { getPermissionsAsync, IosAuthorizationStatus } from 'expo-notifications';
import { Platform } from 'react-native';

const FIRST_ANDROID_WITH_CHANNELS = 26;

/** The system's own settings can switch each kind of notification off. */
export const systemSortsNotifications =
  Platform.OS === 'android' && Number(Platform.Version) >= FIRST_ANDROID_WITH_CHANNELS;

/** Whether the system lets notifications through, be it quietly or for a while. */
export async function areNotificationsAllowed(): Promise<boolean> {
  const { granted, ios } = await getPermissionsAsync();
  return (
    granted ||
    ios?.status === IosAuthorizationStatus.PROVISIONAL ||
    ios?.status === IosAuthorizationStatus.EPHEMERAL
  );
}
