import { Ref } from '@/core/ref';
import { AppService, getService } from '@/core/services';
import type { Community } from '@/models';

/** The content of the bar at the shell's side; friends and their chats are all it has so far. */
export type CbarContext = 'chat';

/** Holds where the shell's community bar stands. */
export class CbarService extends AppService {
  static override readonly serviceName = 'CbarService';

  static get instance(): CbarService {
    return getService(CbarService);
  }

  readonly context = new Ref<CbarContext>('chat');
  readonly selectedCommunity = new Ref<Ref<Community> | null>(null);

  reset(): void {
    this.context.set('chat');
  }
}
