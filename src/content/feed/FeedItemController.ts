import { TrackedReaction } from '@/core/reactions';
import { Ref, untracked } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { AccountService } from '@/services/account/AccountService';
import type { FeedController } from '@/services/feeds/FeedController';
import type { FeedItem } from '@/services/feeds/FeedItem';
import { sendViewTick } from '@/services/posts/viewTicks';
import type { AppZoomableController } from '@/ui/media/AppZoomableController';
import { AppVideoController, type VideoControllerListener } from '@/ui/video/AppVideoController';
import { bodyKindOf, type PlayableVideo, playableVideoOf } from '../post/postBody';
import { StickerPlacementScope } from '../sticker/placing/StickerScope';

/** Where the post is: out of focus, in it while something lies over the feed, or in full sight. */
type Place = 'away' | 'hidden' | 'seen';

/** The time after which a post counts as seen, and not only swiped past. */
const VIEW_MS = 500;

/**
 * The state that a post page of a feed shares with the views over the feed. It lives as long as the
 * page, owns the page's video, and lets it play only while the post is in focus and can be seen.
 */
export class FeedItemController {
  /** The media item that the page shows, counted from 0. */
  readonly mediaPage = new Ref(0);
  readonly video = new Ref<AppVideoController | null>(null);
  /** How high the information over the foot of the page is; none until it was measured. */
  readonly infoHeight = new Ref<number | null>(null);
  /** How much of that tells of stickers, whose first one must not move the picture under it. */
  readonly stickersHeight = new Ref(0);
  /** How much of what lies over the post is seen: 1 at rest, 0 while the post fills the screen. */
  readonly fade = new Ref(1);
  /** The picture or video that the page shows right now, and that two fingers open. */
  zoomable: AppZoomableController | null = null;
  /** The places for stickers on this page. */
  readonly stickers: StickerPlacementScope;
  /** The user wants to see the post although they blocked its author. */
  readonly isRevealed = new Ref(false);

  private videoListener: VideoControllerListener | null = null;
  private place: Place = 'away';
  private isViewed = false;
  private viewTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    readonly feed: FeedController,
    readonly item: FeedItem,
    readonly post: Ref<EmberlitPost>,
    /** Whether anybody can see the feed. */
    readonly isVisible: Ref<boolean>,
  ) {
    this.stickers = new StickerPlacementScope(post);
  }

  /** Whether this is the post in focus; a tracked read. */
  get isActiveItem(): boolean {
    const active = this.feed.activeItem.value?.post.value;
    return !!active && active.value.id === this.post.value.id;
  }

  /** The author is blocked, and the post covered for that; a tracked read. */
  get isCovered(): boolean {
    return this.isByBlocked && !this.isRevealed.value;
  }

  private get isByBlocked(): boolean {
    return this.post.value.displayUser.value.isBlocked;
  }

  /** Follows the feed until the returned function is called. */
  start(): () => void {
    const read = () => [
      this.playableVideo?.url,
      this.feed.activeItem.value,
      this.isVisible.value,
      this.isByBlocked,
    ];
    const reaction = new TrackedReaction(read, () => this.follow());
    this.follow();
    return () => {
      reaction.dispose();
      clearTimeout(this.viewTimer);
      this.viewTimer = undefined;
      this.place = 'away';
      this.releaseVideo();
    };
  }

  private get playableVideo(): PlayableVideo | null {
    const post = this.post.value;
    return !this.isCovered && bodyKindOf(post) === 'video' ? playableVideoOf(post) : null;
  }

  private follow(): void {
    // After another block the post is covered again.
    if (!untracked(() => this.isByBlocked)) this.isRevealed.set(false);
    this.ensureVideoController();
    // A post can stand in a feed twice, and must not be heard twice.
    const isInFocus = this.feed.activeItem.peek() === this.item;
    if (isInFocus) this.countViewSoon();
    else {
      clearTimeout(this.viewTimer);
      this.viewTimer = undefined;
      this.fade.set(1);
    }
    this.playOrPause(isInFocus ? (this.isVisible.peek() ? 'seen' : 'hidden') : 'away');
  }

  private ensureVideoController(): void {
    const wanted = this.playableVideo;
    if ((wanted?.url ?? null) === (this.video.peek()?.url ?? null)) return;
    this.releaseVideo();
    if (!wanted) return;
    const { url, aspectRatio, poster } = wanted;
    const video = new AppVideoController(url, aspectRatio, { poster });
    this.videoListener = video.addListener();
    this.place = 'away';
    this.video.set(video);
  }

  private releaseVideo(): void {
    this.video.set(null);
    this.videoListener?.dispose();
    this.videoListener = null;
  }

  private playOrPause(place: Place): void {
    const { place: before } = this;
    this.place = place;
    const video = this.video.peek();
    // A full screen has taken the video over, and shows it while the feed can't be seen.
    if (!video || place === before || video.handoverPending || video.isFullscreen.peek()) return;
    if (place === 'away') video.pause({ isLeft: true });
    else if (before === 'away') this.startByItself(video);
    else if (place === 'seen') void video.play({ onlyIfPaused: true });
    else if (video.isPlayingOrPending) video.pause({ keepForResume: true });
  }

  private startByItself(video: AppVideoController): void {
    if (!AccountService.instance.autoplayVideos.peek()) return;
    if (this.place === 'seen') void video.play();
    else video.resumeWhenVisible = true;
  }

  private countViewSoon(): void {
    if (this.isViewed || this.viewTimer !== undefined) return;
    this.viewTimer = setTimeout(() => this.countView(), VIEW_MS);
  }

  private countView(): void {
    const post = this.post.peek();
    this.isViewed = true;
    sendViewTick('post', post.id, this.feed.context.tag);
    const video = post.videos.peek()[0]?.peek();
    if (video) sendViewTick('video', video.id);
  }
}
