import { type AppLifecycleState, onLifecycleChange } from '@/platform/lifecycle';
import { AppLogger } from './logger';

/** A long-lived object with one concern; there is one of each, from start-up to the end. */
export abstract class AppService {
  /** The registry key. Written out, since a production build shortens class names. */
  static readonly serviceName: string;

  inForeground = true;

  /** Runs at registration and can rely only on the services registered before. */
  init(): void {
    onLifecycleChange((state) => this.onLifecycleState(state));
  }

  /** Runs once, after the first frame of a successful start. */
  onAppStarted(): void | Promise<void> {}

  onForeground(): void {}

  onBackground(): void {}

  protected onLifecycleState(state: AppLifecycleState): void {
    const front = state === 'resumed' || state === 'inactive';
    if (front === this.inForeground) return;
    this.inForeground = front;
    if (front) this.onForeground();
    else this.onBackground();
  }
}

type ServiceClass<T extends AppService> = (abstract new (
  ...args: never[]
) => T) & {
  readonly serviceName: string;
};

export const serviceMap = new Map<string, AppService>();

const logger = new AppLogger('Service');

export function registerService<T extends AppService>(service: T): T {
  const key = (service.constructor as ServiceClass<T>).serviceName;
  serviceMap.set(key, service);
  service.init();
  logger.fine('Service initialized.', { service: key });
  return service;
}

export function getService<T extends AppService>(type: ServiceClass<T>): T {
  const found = serviceMap.get(type.serviceName);
  if (!found) throw new Error(`Couldn't find any service for ${type.serviceName}.`);
  if (!(found instanceof type)) {
    const name = (found.constructor as ServiceClass<T>).serviceName;
    throw new Error(`Found service for ${name} instead of ${type.serviceName}.`);
  }
  return found;
}
