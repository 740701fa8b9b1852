import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import { AppService, getService } from '@/core/services';
import type { AppLifecycleState } from '@/platform/lifecycle';
import { type DeviceOrientation, screenOrientation } from '@/platform/orientation';

/**
 * Keeps the app in portrait. A screen that allows rotation gets landscape only after the device was
 * held upright once, so that opening a video while lying down doesn't turn the screen.
 */
export class OrientationService extends AppService {
  static override readonly serviceName = 'OrientationService';

  static get instance(): OrientationService {
    return getService(OrientationService);
  }

  readonly fullscreenAllowed = new Ref(true);
  private readonly logger = new AppLogger('OrientationService');
  private readonly holders = new Set<symbol>();
  private stopListening: (() => void) | null = null;
  private pausedOrientation: DeviceOrientation | null = null;
  private lastOrientation: DeviceOrientation = 'portraitUp';
  private armed = false;

  startListening(): void {
    if (this.stopListening) return;
    try {
      this.stopListening = screenOrientation.onDeviceTurned((turned) =>
        this.onDeviceTurned(turned),
      );
    } catch (error) {
      this.logger.severe(
        'Failed to get device sensor subscription established. All device orientation changes will be undetected.',
        error,
      );
    }
  }

  acquire(): symbol {
    const holder = Symbol('a reason to turn');
    this.holders.add(holder);
    this.apply();
    return holder;
  }

  release(holder: symbol): void {
    this.holders.delete(holder);
    this.apply();
  }

  async lockPortraitOrientation(): Promise<void> {
    if (this.lastOrientation !== 'portraitUp') this.armed = false;
    await screenOrientation.lockPortrait();
  }

  protected override onLifecycleState(state: AppLifecycleState): void {
    super.onLifecycleState(state);
    this.pausedOrientation = this.inForeground ? null : this.lastOrientation;
  }

  private onDeviceTurned(orientation: DeviceOrientation): void {
    if (this.pausedOrientation) {
      this.armed = false;
      return;
    }
    if (orientation !== 'portraitDown' && orientation !== 'unknown') {
      this.lastOrientation = orientation;
    }
    this.apply();
  }

  private apply(): void {
    const upright = this.lastOrientation === 'portraitUp';
    if (upright) this.armed = true;
    else if (this.holders.size === 0) this.armed = false;

    const turnWithDevice = this.holders.size > 0 && this.armed && !upright;
    const lock = turnWithDevice
      ? screenOrientation.allowLandscape()
      : this.lockPortraitOrientation();
    lock.catch((error) =>
      this.logger.warning('The screen would not turn.', { error: String(error) }),
    );
  }
}
