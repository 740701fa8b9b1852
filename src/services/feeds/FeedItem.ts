import { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';

let lastKey = 0;

/** One entry of a feed. The same post can stand in a feed more than once. */
export class FeedItem {
  /** The key of the entry in lists. */
  readonly key = String(++lastKey);
  /** None until it is known. */
  readonly post: Ref<Ref<EmberlitPost> | null>;
  readonly isLoading = new Ref(false);

  constructor(post: Ref<EmberlitPost> | null) {
    this.post = new Ref(post);
  }
}
