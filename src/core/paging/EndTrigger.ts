import { SequentialRunner } from '@/core/async';

const SPACING_MS = 1000;

/** The place and size of a scroller's window on its content, in points. */
export interface ScrollMetrics {
  offset: number;
  viewHeight: number;
  contentHeight: number;
}

/**
 * Asks for more whenever the end of the content comes near, also when the content doesn't reach the
 * end of the view in the first place. Requests keep a second's distance from each other.
 */
export class EndTrigger {
  private readonly runner = new SequentialRunner(SPACING_MS);
  private isAsking = false;

  constructor(
    private readonly ask: () => Promise<void>,
    private readonly distance = 300,
  ) {}

  /** Whether the end is near enough to ask. */
  isNear({ offset, viewHeight, contentHeight }: ScrollMetrics): boolean {
    return viewHeight > 0 && contentHeight - viewHeight - offset <= this.distance;
  }

  async check(metrics: ScrollMetrics): Promise<void> {
    if (this.isAsking || !this.isNear(metrics)) return;
    this.isAsking = true;
    try {
      await this.runner.call(this.ask);
    } finally {
      this.isAsking = false;
    }
  }
}
