import { Ref } from '@/core/ref';
import { playSequence } from '@/core/sequence';

const NEAR_TOP = 150;
const GLIDE_MS = 750;
const easeOutCubic = (share: number) => 1 - (1 - share) ** 3;

/** The position of one scroller, while one is attached. */
export class ScrollController {
  readonly isAtTop = new Ref(true);
  private scrolled = 0;
  private jump: ((offset: number) => void) | null = null;
  private stopGlide = () => {};

  get offset(): number {
    return this.scrolled;
  }

  set offset(offset: number) {
    this.scrolled = offset;
    // iPhones bounce above it.
    this.isAtTop.set(offset <= 0);
  }

  attach(jump: (offset: number) => void): () => void {
    this.jump = jump;
    return () => {
      if (this.jump !== jump) return;
      this.jump = null;
      this.offset = 0;
      this.stopGlide();
    };
  }

  jumpTo(offset: number): void {
    this.stopGlide();
    this.jump?.(offset);
  }

  /** However long the list is, it glides over its last bit only. */
  glideToTop(): void {
    this.stopGlide();
    const jump = this.jump;
    if (!jump || this.offset === 0) return;
    const from = Math.min(this.offset, NEAR_TOP);
    if (this.offset > from) jump(from);
    this.stopGlide = playSequence((stage) =>
      stage.frames(GLIDE_MS, (share) => jump(from * (1 - easeOutCubic(share)))),
    );
  }

  /** Called when a finger takes over. */
  readonly interrupt = (): void => this.stopGlide();
}

interface ScrollToTopOptions {
  /** A scroll position that several lists share. The caller that made it disposes of it. */
  follow?: ScrollController;
  scrollController?: ScrollController;
}

/** Brings a long list back to its top from outside, and refreshes it where that is wanted. */
export class ScrollToTopController {
  readonly scrollController: ScrollController;
  /** Set by the list while it can be refreshed: shows the indicator and runs the refresh. */
  startRefresh: (() => void) | null = null;
  private readonly follow: ScrollController | undefined;

  constructor({ follow, scrollController = new ScrollController() }: ScrollToTopOptions = {}) {
    this.follow = follow;
    this.scrollController = scrollController;
  }

  readonly scrollToTop = (): void => (this.follow ?? this.scrollController).glideToTop();

  readonly scrollToTopAndRefresh = (): void => {
    this.scrollToTop();
    this.startRefresh?.();
  };
}
