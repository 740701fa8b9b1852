import type { Ref } from '@/core/ref';
import { EmberlitPost, type EventItemModel, type NotificationModel } from '@/models';
import { asRefOf } from '@/models/store/asRefOf';

/** The post that something happened to, or that was made by it. */
export function postOfActivityItem(
  ref: Ref<EventItemModel> | Ref<NotificationModel> | null,
): Ref<EmberlitPost> | null {
  const item = ref?.peek();
  if (!item) return null;
  return asRefOf(EmberlitPost, item.actionModel) ?? asRefOf(EmberlitPost, item.toModel);
}
