import { apiRequest } from '@/core/api';
import { ErrorController } from '@/core/errors';
import { getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { User } from '@/models';
import { currentUserRef } from '@/models/currentUser';

/** The creators of whose things the signed-in user has some; null until they are known. */
export class CollectionOwners {
  readonly users = new Ref<readonly Ref<User>[] | null>(null);
  readonly errors = new ErrorController(() => this.load());

  async load(): Promise<void> {
    try {
      await this.read();
    } catch (error) {
      this.errors.setUnlessLoaded(error, this.users.peek() !== null);
    }
  }

  async read(): Promise<void> {
    const user = currentUserRef.peek()?.peek().id ?? null;
    const { users } = await apiRequest('/mobile/inventory-collection', {
      data: { _fields: { users: { user } } },
    });
    this.users.set(User.registerList(getPayloadList(users, payloadTypes.map)).peek());
    this.errors.issue.set(null);
  }
}
