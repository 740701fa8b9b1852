interface Pace {
  atOnce: number;
  /** How long answers wait for others to be told with them, while more are on their way. */
  gatherMs: number;
}

/**
 * Lets a view ask for hundreds of things without holding up everybody else. A few requests are open
 * at once, those of the latest view first; what they bring is told together, so that it is drawn once.
 */
export class RequestQueue {
  private readonly views: (() => void)[][] = [];
  private isSameView = false;
  private open = 0;
  private untold: (() => void)[] = [];
  private timer: ReturnType<typeof setTimeout> | null = null;

  constructor(private readonly pace: Pace) {}

  run<T>(request: () => Promise<T>): Promise<T> {
    return new Promise((resolve, reject) => {
      this.viewOfNow().push(() =>
        request().then(
          (answer) => this.finish(() => resolve(answer)),
          (error) => this.finish(() => reject(error)),
        ),
      );
      this.startNext();
    });
  }

  /**
   * The group of requests that a new one joins. Requests started in the same tick come from one
   * view.
   */
  private viewOfNow(): (() => void)[] {
    const last = this.views.at(-1);
    if (this.isSameView && last) return last;
    this.isSameView = true;
    queueMicrotask(() => {
      this.isSameView = false;
    });
    const view: (() => void)[] = [];
    this.views.push(view);
    return view;
  }

  private startNext(): void {
    if (this.open >= this.pace.atOnce) return;
    const view = this.views.at(-1);
    const start = view?.shift();
    if (view?.length === 0) this.views.pop();
    if (!start) return;
    this.open++;
    start();
  }

  private finish(tell: () => void): void {
    this.open--;
    this.untold.push(tell);
    this.startNext();
    if (this.open === 0) this.tellAll();
    else this.timer ??= setTimeout(this.tellAll, this.pace.gatherMs);
  }

  private readonly tellAll = (): void => {
    if (this.timer !== null) clearTimeout(this.timer);
    this.timer = null;
    for (const tell of this.untold.splice(0)) tell();
  };
}
