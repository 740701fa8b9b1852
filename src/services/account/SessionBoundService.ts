import type { Ref } from '@/core/ref';
import { AppService, getService } from '@/core/services';
import type { User } from '@/models';
import { AccountService } from './AccountService';

export interface SessionListener {
  onSignedIn(user: Ref<User>): void | Promise<void>;
  onSignedOut(): void | Promise<void>;
}

/** A service whose state belongs to whoever is signed in. Registered after the account. */
export abstract class SessionBoundService extends AppService implements SessionListener {
  override init(): void {
    super.init();
    getService(AccountService).sessionListeners.push(this);
  }

  onSignedIn(_user: Ref<User>): void | Promise<void> {}

  onSignedOut(): void | Promise<void> {}
}
