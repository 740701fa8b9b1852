import { Ref } from '@/core/ref';
import type { EmberlitPost, User } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import { FeedContext } from '@/services/feeds/FeedContext';
import { FeedController } from '@/services/feeds/FeedController';
import { PostEventsService } from '@/services/posts/PostEventsService';

export type ProfileTab = 'posts' | 'liked' | 'drafts';

/** The feeds of a profile, until `dispose`. All but the posts are made when their tab is opened. */
export class ProfileFeeds {
  readonly posts: FeedController;
  readonly liked = new Ref<FeedController | null>(null);
  readonly drafts = new Ref<FeedController | null>(null);
  private readonly subscriptions: { cancel: () => void }[] = [];

  constructor(private readonly user: Ref<User>) {
    this.posts = FeedController.forUserPosts(user.peek().id);
    if (isCurrentUser(user.peek())) this.followOwnPosts();
  }

  open(tab: ProfileTab): void {
    const { id, likedPostsEnabled } = this.user.peek();
    const isOwn = isCurrentUser(this.user.peek());
    if (tab === 'drafts' && !this.drafts.peek()) this.drafts.set(FeedController.forUserDrafts(id));
    if (tab === 'liked' && !this.liked.peek() && (isOwn || likedPostsEnabled)) {
      this.liked.set(FeedController.forUserLikes(id));
    }
  }

  dispose(): void {
    for (const subscription of this.subscriptions) subscription.cancel();
    for (const feed of [this.posts, this.liked.peek(), this.drafts.peek()]) feed?.detach();
  }

  /** Reading a feed anew would take away what somebody is looking at, further down. */
  private followOwnPosts(): void {
    const { postPublished, postScheduled, postDraftSaved } = PostEventsService.instance;
    const drafts = FeedContext.userDrafts(this.user.peek().id);
    const addDraft = (post: Ref<EmberlitPost>) => FeedController.addToFeeds(post, drafts);
    this.subscriptions.push(
      postPublished.subscribe((post) => FeedController.removeFromAllFeeds(post, drafts)),
      postScheduled.subscribe(addDraft),
      postDraftSaved.subscribe(addDraft),
    );
  }
}
