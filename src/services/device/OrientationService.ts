import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import { AppService, getService } from '@/core/services';
import type { AppLifecycleState } from '@/platform/lifecycle';
import { type DeviceOrientation, screenOrientation } from '@/platform/orientation';

/** Where the system turns the screen by itself, the app's frame stays upright until this is true. */
export const mayTurn = new Ref(false);

/**
 * Keeps the app in portrait. A screen that allows rotation gets landscape only after the device was
 * held upright once, so that opening a video while lying down doesn't turn the screen. The sensor
 * runs only while there is such a screen in sight, since it drains the battery.
 */
export class OrientationService extends AppService {
  static override readonly serviceName = 'OrientationService';

  static get instance(): OrientationService {
    return getService(OrientationService);
  }

  /** A video that was turned across the whole screen leaves it when this is false. */
  readonly fullscreenAllowed = new Ref(true);
  private readonly logger = new AppLogger('OrientationService');
  private readonly holders = new Set<symbol>();
  private stopListening: (() => void) | null = null;
  private isUpright = false;
  /** The device was held upright since the sensor runs. */
  private armed = false;

  acquire(): symbol {
    const holder = Symbol('a reason to turn');
    this.holders.add(holder);
    this.listenWhenHeld();
    return holder;
  }

  /** `turnsBack`: the screen is upright again, also if something below may turn it the next time. */
  release(holder: symbol, { turnsBack = false } = {}): void {
    this.holders.delete(holder);
    this.listenWhenHeld();
    if (turnsBack || this.holders.size === 0) this.lock(this.lockPortraitOrientation());
  }

  async lockPortraitOrientation(): Promise<void> {
    if (!this.isUpright) this.armed = false;
    mayTurn.set(false);
    await screenOrientation.lockPortrait();
  }

  protected override onLifecycleState(state: AppLifecycleState): void {
    super.onLifecycleState(state);
    this.listenWhenHeld();
  }

  private listenWhenHeld(): void {
    const wanted = this.holders.size > 0 && this.inForeground;
    if (wanted === (this.stopListening !== null)) return;
    this.stopListening?.();
    this.stopListening = null;
    this.armed = false;
    if (wanted) this.listen();
  }

  private listen(): void {
    let isFirst = true;
    try {
      this.stopListening = screenOrientation.onDeviceTurned((turned) => {
        // Picked up from a table it may turn at once.
        if (isFirst && turned === 'unknown') this.armed = true;
        isFirst = false;
        this.onDeviceTurned(turned);
      });
    } catch (error) {
      this.logger.severe(
        'Failed to get device sensor subscription established. All device orientation changes will be undetected.',
        error,
      );
    }
  }

  private onDeviceTurned(orientation: DeviceOrientation): void {
    if (orientation === 'portraitDown' || orientation === 'unknown') return;
    this.isUpright = orientation === 'portraitUp';
    if (this.isUpright) this.armed = true;
    const turns = this.armed && !this.isUpright;
    this.lock(turns ? this.allowLandscape() : this.lockPortraitOrientation());
  }

  private allowLandscape(): Promise<void> {
    mayTurn.set(true);
    return screenOrientation.allowLandscape();
  }

  private lock(done: Promise<void>): void {
    done.catch((error) =>
      this.logger.warning('The screen would not turn.', { error: String(error) }),
    );
  }
}
