import { apiRequest } from '@/core/api';
import { appVersion } from '@/platform/appInfo';
import { buildNumber } from '@/platform/buildNumber';
import { readDeviceInfo } from '@/platform/deviceInfo';

/** Tells the site where to send what the signed-in user is to hear of. */
export async function registerPushToken(token: string): Promise<void> {
  const { id, make, model } = await readDeviceInfo();
  await apiRequest('/web/dash/devices/set-token', {
    data: {
      type: 'fcm',
      token,
      device_id: id,
      // The site knows no other.
      platform: 'android',
      version: appVersion,
      build: /^\d+$/.test(buildNumber ?? '') ? Number(buildNumber) : 0,
      make,
      model,
    },
  });
}
