import { watchRef } from '@/core/reactions';
import { Ref } from '@/core/ref';
import { AppService, getService } from '@/core/services';
import { connectivity } from '@/platform/connectivity';

const RECHECK_DELAY_MS = 1000;

/** Knows whether the device is online. */
export class ConnectivityService extends AppService {
  static override readonly serviceName = 'ConnectivityService';

  static get instance(): ConnectivityService {
    return getService(ConnectivityService);
  }

  readonly online = new Ref(true);
  /**
   * The kind of its network, where the system tells; null without any. Whatever is connected may be
   * dead after a change, though the device was never offline: Wi-Fi gives way to mobile data.
   */
  readonly network = new Ref<string | null>('');
  private pendingCheck: ReturnType<typeof setTimeout> | undefined;

  override init(): void {
    super.init();
    connectivity.onChange((network) => {
      this.take(network);
      this.restartCheck();
    });
    this.restartCheck();
  }

  /** Runs `goOn` each time that the connection is back, until the returned function is called. */
  whenBackOnline(goOn: () => void): () => void {
    const reaction = watchRef(this.online, () => {
      if (this.online.peek()) goOn();
    });
    return () => reaction.dispose();
  }

  override onForeground(): void {
    this.restartCheck();
  }

  private take(network: string | null): void {
    this.online.set(network !== null);
    this.network.set(network);
  }

  /** Systems report changes in bursts and sometimes miss the last one: look once it is quiet. */
  private restartCheck(): void {
    clearTimeout(this.pendingCheck);
    this.pendingCheck = setTimeout(() => {
      connectivity.check().then(
        (network) => this.take(network),
        () => {},
      );
    }, RECHECK_DELAY_MS);
  }
}
