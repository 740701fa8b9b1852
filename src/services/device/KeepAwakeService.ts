/*
 * Counts the reasons to keep the screen on and passes on after each change whether one is left, so
 * the screen may sleep again once the last holder lets go.
 */
import { AppLogger } from '@/core/logger';
import { AppService, getService } from '@/core/services';
import { keepScreenOn } from '@/platform/wakeLock';

/** Keeps the screen on for as long as anybody holds it. */
export class KeepAwakeService extends AppService {
  static override readonly serviceName = 'KeepAwakeService';

  static get instance(): KeepAwakeService {
    return getService(KeepAwakeService);
  }

  private readonly logger = new AppLogger('Service');
  private readonly holders = new Set<symbol>();

  acquire(): symbol {
    // Symbols with the same description still differ, so two callers never share an entry and each
    // must release its own.
    const holder = Symbol('a reason to stay on');
    this.holders.add(holder);
    this.apply();
    return holder;
  }

  release(holder: symbol): void {
    this.holders.delete(holder);
    this.apply();
  }

  private apply(): void {
    keepScreenOn(this.holders.size > 0).catch((error) =>
      this.logger.warning('The wake lock was refused.', { error: String(error) }),
    );
  }
}
