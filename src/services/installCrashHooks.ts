import { attempt } from '@/core/attempt';
import { AppLogger } from '@/core/logger';
import { crashReporter } from '@/platform/crashReporter';
import { RemoteConfigService } from './config/RemoteConfigService';
import { createNotificationChannels } from './messaging/createNotificationChannels';

const logger = new AppLogger('Service');

/**
 * The half of start-up that the first screen waits for. It fails only when the site doesn't answer:
 * that answer tells who is signed in.
 */
export async function installCrashHooks(): Promise<void> {
  await attempt(logger, 'start the crash reporter', () => crashReporter.enable());
  await attempt(logger, 'create the notification channels', createNotificationChannels);
  await RemoteConfigService.instance.loadAll();
}
