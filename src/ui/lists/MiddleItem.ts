/**
 * Keeps an item of a grid in the middle of the view while a tablet is turned, which gives the grid
 * other columns, or tiles of another size. Each line needs `watchLine` as its ref, and the number of
 * its first item as `data-first`.
 */
export class MiddleItem {
  /** Known from when the columns change until the item is back in the middle. */
  item: number | null = null;
  private line: HTMLElement | null = null;
  private width = 0;
  private readonly observer: IntersectionObserver;

  constructor(
    private readonly root: HTMLElement,
    private columns: number,
  ) {
    this.observer = new IntersectionObserver((changes) => this.follow(changes), {
      root,
      rootMargin: '-50% 0px',
    });
  }

  setColumns(columns: number): void {
    if (columns === this.columns) return;
    if (this.line) this.item = firstOf(this.line) + Math.floor(this.line.childElementCount / 2);
    this.columns = columns;
  }

  readonly watchLine = (line: HTMLElement | null) => {
    if (!line) return;
    this.observer.observe(line);
    if (
      this.item !== null &&
      Math.floor(this.item / this.columns) * this.columns === firstOf(line)
    ) {
      this.line = line;
      this.center();
    }
    return () => {
      this.observer.unobserve(line);
      if (this.line === line) this.line = null;
    };
  };

  /** Returns what ends it. The other observer says nothing while the same line is in the middle. */
  readonly watchWidth = () => {
    const sizes = new ResizeObserver(() => {
      const width = this.root.offsetWidth;
      // A hidden page has none, and comes back as it was.
      if (!width || (width === this.width && this.item === null)) return;
      this.width = width;
      this.center();
    });
    sizes.observe(this.root);
    return () => sizes.disconnect();
  };

  private follow(changes: readonly IntersectionObserverEntry[]): void {
    if (!this.root.offsetWidth) return;
    this.item = null;
    for (const { target, isIntersecting } of changes) {
      if (isIntersecting) this.line = target as HTMLElement;
      else if (this.line === target) this.line = null;
    }
  }

  private center(): void {
    const { root, line } = this;
    // Who is at the top stays there.
    if (!line || root.scrollTop === 0) return;
    root.style.setProperty('--line-height', `${line.offsetHeight}px`);
    const view = root.getBoundingClientRect();
    const { top, height } = line.getBoundingClientRect();
    root.scrollTop += top + height / 2 - view.top - view.height / 2;
  }
}

const firstOf = (line: HTMLElement) => Number(line.dataset.first);
