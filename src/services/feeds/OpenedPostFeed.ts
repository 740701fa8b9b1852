import { ErrorController } from '@/core/errors';
import { Ref } from '@/core/ref';
import { fetchPost, type PostTarget } from '@/services/posts/fetchPost';
import { FeedController } from './FeedController';
import { FeedItem } from './FeedItem';

/** The feed of one opened post, which begins once that is there. */
export class OpenedPostFeed {
  readonly feed = new Ref<FeedController | null>(null);
  readonly errors = new ErrorController(() => this.load());
  private isClosed = false;

  constructor(private readonly target: PostTarget) {}

  readonly load = async (): Promise<void> => {
    try {
      const post = await fetchPost(this.target);
      if (this.isClosed) return;
      this.feed.set(FeedController.forRecommendations(post.peek().id, [new FeedItem(post)]));
    } catch (error) {
      this.errors.setFromError(error);
    }
  };

  close(): void {
    this.isClosed = true;
    this.feed.peek()?.detach();
  }
}
