import {
  createContext,
  memo,
  type ReactNode,
  type RefObject,
  startTransition,
  useCallback,
  useContext,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import type { ScrollViewInstance } from 'react-native';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import { MiddleItem } from './MiddleItem';
import type { RowSource } from './virtualRowsProps';

/** How far beyond the view lines are drawn. */
const REACH_PX = 1000;
/** The height of a line that was never drawn. */
const FIRST_GUESS = '100px';
/** The same while a tablet is turned: `MiddleItem` measures a line as soon as there is one. */
const TURNED_GUESS = `var(--line-height, ${FIRST_GUESS})`;
/** So many rows come and go together: each change costs React and the browser a round of their own. */
const ROWS_AT_ONCE = 5;
/** Chunks hang in branches: React goes through all neighbors of one that changes. */
const BRANCH = 20;
const ONE_PART = [0];

/**
 * The cells that a chunk drew last, by the numbers of their rows. They are forgotten with the
 * chunk.
 */
type DrawnCells = Map<number, { item: unknown; renderRow: unknown; cell: ReactNode }>;
type DrawLine = (index: number, drawn: DrawnCells) => ReactNode;

const DrawLineContext = createContext<DrawLine>(() => null);
/**
 * Gives new chunks the height of their undrawn lines, or null for those that are drawn from the
 * start. Only new chunks ask, so its changes need not be told.
 */
const FirstHeightContext = createContext<{
  current: (first: number, end: number) => string | null;
}>({
  current: () => null,
});
const NearbyContext = createContext<Nearby | null>(null);

/**
 * The rows inside a browser's scroller, of which only the lines in view are drawn. The browser
 * itself tells which those are: no line is measured, and nothing runs for a scroll that brings no
 * new one into reach.
 */
export function BrowserRows<Item>({
  nearby,
  rows,
  renderRow,
  keyOf,
  columns = 1,
  heightOf,
  firstLine = 0,
  parts = ONE_PART,
  drawnAtOnce = 0,
  rowsAtOnce = ROWS_AT_ONCE,
}: BrowserRowsProps<Item>) {
  const root = nearby?.root;
  // biome-ignore lint/correctness/useExhaustiveDependencies: it hears of other columns below
  const middle = useMemo(() => root && new MiddleItem(root, columns), [root]);
  middle?.setColumns(columns);
  useLayoutEffect(() => middle?.watchWidth(), [middle]);
  const drawLine = useCallback<DrawLine>(
    (line, drawn) => {
      const first = (line - firstLine) * columns;
      const items = first < 0 ? [] : rows.slice(first, first + columns);
      const cells = items.map((item, i) => {
        const index = first + i;
        const before = drawn.get(index);
        // A row in its old place keeps its element, so React skips it.
        if (before?.item === item && before.renderRow === renderRow) return before.cell;
        const cell = (
          <ErrorBoundary key={keyOf(item)} name="row of a list">
            {renderRow(item, index)}
          </ErrorBoundary>
        );
        drawn.set(index, { item, renderRow, cell });
        return cell;
      });
      if (columns === 1) return cells;
      const gridTemplateColumns = `repeat(${columns}, minmax(0, 1fr))`;
      const style = { display: 'grid', gridTemplateColumns };
      return (
        <div key={line} ref={middle?.watchLine} data-first={first} style={style}>
          {cells}
        </div>
      );
    },
    [rows, renderRow, keyOf, columns, firstLine, middle],
  );
  const end = firstLine + Math.ceil(rows.length / columns);
  const guessHeight = (line: number) => {
    const item = rows[(line - firstLine) * columns];
    if (item === undefined) return '0px';
    if (heightOf) return `${heightOf(item)}px`;
    return middle?.item ? TURNED_GUESS : FIRST_GUESS;
  };
  const seenFirst = middle?.item ? Math.floor(middle.item / columns) : firstLine;
  const isDrawnAtOnce = (from: number, to: number) =>
    drawnAtOnce > 0 ? to > end - drawnAtOnce : from <= seenFirst && to > seenFirst;
  const firstHeight = useRef<(from: number, to: number) => string | null>(() => null);
  firstHeight.current = (from, to) =>
    isDrawnAtOnce(from, to) ? null : `calc(${startsOf(from, to, 1).map(guessHeight).join(' + ')})`;
  const chunk = Math.round(rowsAtOnce / columns) || 1;
  const branch = BRANCH * chunk;
  return (
    <NearbyContext key={columns} value={nearby}>
      <FirstHeightContext value={firstHeight}>
        <DrawLineContext value={drawLine}>
          {nearby &&
            parts.flatMap((start, i) => {
              const partEnd = parts[i + 1] ?? end;
              return startsOf(start, partEnd, branch).map((first) => (
                <Branch
                  key={first}
                  first={first}
                  end={Math.min(first + branch, partEnd)}
                  chunk={chunk}
                />
              ));
            })}
        </DrawLineContext>
      </FirstHeightContext>
    </NearbyContext>
  );
}

interface BrowserRowsProps<Item> extends RowSource<Item> {
  nearby: Nearby | null;
  /**
   * The number of the first line. When lines come before it, it goes down, and every line keeps its
   * own.
   */
  firstLine?: number;
  /** The numbers that lines can be divided at, the first one included. */
  parts?: readonly number[];
  /** How many lines at the end stand there from the first frame on, in place of the first ones. */
  drawnAtOnce?: number;
}

type TellSize = (width: number, height: number) => void;

/** Watches a scroller for the rows in it, and tells the size of its content. */
export function useNearby(
  view: RefObject<ScrollViewInstance | null>,
  onContentSizeChange?: TellSize,
): Nearby | null {
  const [nearby, setNearby] = useState<Nearby | null>(null);
  const tellSize = useRef(onContentSizeChange);
  tellSize.current = onContentSizeChange;
  useLayoutEffect(() => {
    const root = view.current?.getScrollableNode() as unknown as HTMLElement;
    const watch = new Nearby(root);
    setNearby(watch);
    // The scroller's own news of its content's size costs a layout for every row that comes.
    const sizes = new ResizeObserver(([content]) => {
      if (!content) return;
      const { width, height } = content.contentRect;
      // Without a height the whole page is hidden, and no end of a list is near.
      tellSize.current?.(width, height || Infinity);
    });
    if (root.firstElementChild) sizes.observe(root.firstElementChild);
    return () => {
      watch.stop();
      sizes.disconnect();
    };
  }, [view]);
  return nearby;
}

const startsOf = (first: number, end: number, step: number): number[] =>
  Array.from({ length: Math.ceil((end - first) / step) }, (_, i) => first + i * step);

interface LinesProps {
  first: number;
  end: number;
}

const Branch = memo(({ first, end, chunk }: LinesProps & { chunk: number }) => (
  <div>
    {startsOf(first, end, chunk).map((start) => (
      <Chunk key={start} first={start} end={Math.min(start + chunk, end)} />
    ))}
  </div>
));

/** Keeps its height while its lines are out of reach. */
const Chunk = memo(({ first, end }: LinesProps) => {
  const nearby = useContext(NearbyContext);
  const box = useRef<HTMLDivElement>(null);
  const firstHeight = useContext(FirstHeightContext);
  const [place, setPlace] = useState<Place>(() => ({ height: firstHeight.current(first, end) }));
  useLayoutEffect(() => {
    if (box.current) return nearby?.watch(box.current, setPlace);
  }, [nearby]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: tells of every new place
  useLayoutEffect(() => {
    if (box.current) nearby?.onDrawn(box.current);
  }, [nearby, place]);
  const { height } = place;
  return (
    // A browser holds one element in place while others change. It must not choose an empty chunk.
    <div ref={box} style={height === null ? undefined : { height, overflowAnchor: 'none' }}>
      {height === null && <Lines first={first} end={end} />}
    </div>
  );
});

const Lines = memo(({ first, end }: LinesProps) => {
  const drawLine = useContext(DrawLineContext);
  const [drawn] = useState<DrawnCells>(() => new Map());
  return startsOf(first, end, 1).map((line) => drawLine(line, drawn));
});

/** The height of a chunk, kept for while its lines aren't drawn. Each is an object of its own. */
interface Place {
  height: number | string | null;
}

/**
 * Tells each chunk when it comes into reach, and what height to keep when it leaves. Those in reach
 * are drawn one after the other, the nearest first: what people look at waits for nothing else, and
 * no frame has to take in more than one.
 */
export class Nearby {
  private readonly chunks = new Map<Element, (place: Place) => void>();
  /** The distance from the view of each chunk that is still to be drawn. */
  private readonly waiting = new Map<Element, number>();
  private next: Element | null = null;
  private readonly observer: IntersectionObserver;

  constructor(readonly root: HTMLElement) {
    this.observer = new IntersectionObserver((changes) => this.follow(changes), {
      root,
      rootMargin: `${REACH_PX}px 0px`,
    });
  }

  watch(chunk: Element, setPlace: (place: Place) => void): () => void {
    this.chunks.set(chunk, setPlace);
    this.observer.observe(chunk);
    return () => {
      this.chunks.delete(chunk);
      this.waiting.delete(chunk);
      this.observer.unobserve(chunk);
      this.onDrawn(chunk);
    };
  }

  onDrawn(chunk: Element): void {
    if (this.next !== chunk) return;
    this.next = null;
    requestAnimationFrame(() => this.drawNext());
  }

  stop(): void {
    this.observer.disconnect();
    this.waiting.clear();
  }

  private follow(changes: readonly IntersectionObserverEntry[]): void {
    for (const { target, isIntersecting, boundingClientRect: at, rootBounds } of changes) {
      // News of a chunk may come when that is gone already.
      if (!this.chunks.has(target)) continue;
      if (isIntersecting) {
        const { top, bottom } = rootBounds ?? at;
        this.waiting.set(target, Math.max(top - at.bottom, at.top - bottom, -REACH_PX));
      } else {
        this.waiting.delete(target);
        // Without a height the whole page is hidden: it comes back as it was.
        if (at.height > 0) this.place(target, at.height);
      }
    }
    this.drawNext();
  }

  private drawNext(): void {
    if (this.next) return;
    const [nearest] = [...this.waiting].sort(([, a], [, b]) => a - b);
    if (!nearest) return;
    this.next = nearest[0];
    this.waiting.delete(this.next);
    this.place(this.next, null);
  }

  /** Not urgent: what comes is mostly out of view, and drawing it may take several frames. */
  private place(chunk: Element, height: number | null): void {
    startTransition(() => this.chunks.get(chunk)?.({ height }));
  }
}
