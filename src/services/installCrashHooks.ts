import { attempt } from '@/core/attempt';
import { recordCrash } from '@/core/crashReports';
import { AppLogger } from '@/core/logger';
import { crashReporter } from '@/platform/crashReporter';
import { onUncaughtError } from '@/platform/uncaughtErrors';
import { RemoteConfigService } from './config/RemoteConfigService';
import { OrientationService } from './device/OrientationService';
import { createNotificationChannels } from './messaging/notificationChannels';

const logger = new AppLogger('Service');

/**
 * The half of start-up that the first screen waits for. It fails only when the site doesn't answer:
 * that answer tells who is signed in.
 */
export async function installCrashHooks(): Promise<void> {
  await attempt(logger, 'start the crash reporter', () => crashReporter.enable());
  onUncaughtError(recordCrash);
  OrientationService.instance.startListening();
  await attempt(logger, 'create the notification channels', createNotificationChannels);
  await RemoteConfigService.instance.loadAll();
}
