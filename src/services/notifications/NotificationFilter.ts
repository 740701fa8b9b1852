import { Ref } from '@/core/ref';
import { NotificationModelType as Type } from '@/models/notification/notificationType';
import { notificationTypes } from '@/models/notification/notificationTypes';
import { appGifting } from '@/services/config/options';

const filterable = Object.values(Type).filter((type) => notificationTypes[type].filterLabel);

/** Which types of notifications are shown: all of them, until somebody picks. */
export class NotificationFilter {
  private readonly choice = new Ref<ReadonlySet<Type> | null>(null);

  /** Those that can be picked now. Reads are tracked, here and below. */
  get offered(): Type[] {
    return filterable.filter((type) => type !== Type.shopGiftReceived || appGifting.value);
  }

  get picked(): Type[] {
    const choice = this.choice.value;
    return this.offered.filter((type) => choice?.has(type) ?? true);
  }

  get isFiltered(): boolean {
    return this.picked.length < this.offered.length;
  }

  pick(types: Iterable<Type>): void {
    const choice = new Set(types);
    // With everything chosen there is no filter, so that kinds offered later are shown as well.
    this.choice.set(this.offered.every((type) => choice.has(type)) ? null : choice);
  }
}
