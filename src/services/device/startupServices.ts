import { trackAppOpen } from '@/core/analytics';
import { AppService } from '@/core/services';

/** Opens the row of services, and counts how often the app is opened or returned to. */
export class FirstStartupService extends AppService {
  static override readonly serviceName = 'FirstStartupService';

  override onAppStarted(): void {
    trackAppOpen();
  }

  override onForeground(): void {
    trackAppOpen();
  }
}

/** Closes the row of services; holds nothing. */
export class TrailingStartupService extends AppService {
  static override readonly serviceName = 'TrailingStartupService';
}
