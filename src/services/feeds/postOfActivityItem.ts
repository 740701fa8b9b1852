import type { Ref } from '@/core/ref';
import { EmberlitPost, type EventItemModel, NotificationModel } from '@/models';
import { PostCommunity } from '@/models/communityPlacement';
import { asRefOf, presentRef } from '@/models/store/asRefOf';

/** The post that something happened to, or that was made by it. */
export function postOfActivityItem(
  ref: Ref<EventItemModel> | Ref<NotificationModel> | null,
): Ref<EmberlitPost> | null {
  const item = ref?.peek();
  if (!item) return null;
  const featured = asRefOf(PostCommunity, item.actionModel)?.peek().emberlitPost;
  return (
    asRefOf(EmberlitPost, item.actionModel) ??
    asRefOf(EmberlitPost, item.toModel) ??
    // The post whose poll has ended, or that a community features.
    (item instanceof NotificationModel ? asRefOf(EmberlitPost, item.fromModel) : null) ??
    (featured ? presentRef(featured) : null)
  );
}
