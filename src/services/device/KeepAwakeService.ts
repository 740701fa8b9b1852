import { AppLogger } from '@/core/logger';
import { AppService, getService } from '@/core/services';
import { keepScreenOn } from '@/platform/wakeLock';

/** Held by whoever needs the screen to stay on. */
export class KeepAwakeHolder {
  readonly since = Date.now();
}

export class KeepAwakeService extends AppService {
  static override readonly serviceName = 'KeepAwakeService';

  static get instance(): KeepAwakeService {
    return getService(KeepAwakeService);
  }

  private readonly logger = new AppLogger('Service');
  private readonly holders = new Set<KeepAwakeHolder>();

  acquire(): KeepAwakeHolder {
    const holder = new KeepAwakeHolder();
    this.holders.add(holder);
    this.apply();
    return holder;
  }

  release(holder: KeepAwakeHolder): void {
    this.holders.delete(holder);
    this.apply();
  }

  private apply(): void {
    keepScreenOn(this.holders.size > 0).catch((error) =>
      this.logger.warning('The wake lock was refused.', { error: String(error) }),
    );
  }
}
