import {
  createContext,
  memo,
  type ReactNode,
  type RefObject,
  startTransition,
  useCallback,
  useContext,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import type { ScrollViewInstance } from 'react-native';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import type { RowSource } from './virtualRowsProps';

/** How far beyond the view lines are drawn. */
const REACH = '1000px 0px';
const FIRST_GUESS_PX = 100;
/** So many rows come and go together: each change costs React and the browser a round of their own. */
const CHUNK = 5;
/** Chunks hang in branches: React goes through all neighbours of one that changes. */
const BRANCH = 20;
const ONE_PART = [0];

type DrawLine = (index: number) => ReactNode;

const DrawLineContext = createContext<DrawLine>(() => null);
const GuessHeightContext = createContext((_line: number): number => FIRST_GUESS_PX);
/** The first of the lines that are drawn before it is known which ones are near. */
const DrawnAtOnceContext = createContext(Number.POSITIVE_INFINITY);
const NearbyContext = createContext<Nearby | null>(null);

/**
 * What stands in a browser's scroller, of which it draws only the lines in view. The browser itself
 * tells which those are: no line is measured, and nothing runs for a scroll that brings no new one
 * into reach.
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
}: BrowserRowsProps<Item>) {
  const drawLine = useCallback<DrawLine>(
    (line) => {
      const first = (line - firstLine) * columns;
      const items = first < 0 ? [] : rows.slice(first, first + columns);
      const cells = items.map((item, i) => (
        <ErrorBoundary key={keyOf(item)} name="row of a list">
          {renderRow(item, first + i)}
        </ErrorBoundary>
      ));
      if (columns === 1) return cells;
      const gridTemplateColumns = `repeat(${columns}, minmax(0, 1fr))`;
      return (
        <div key={line} style={{ display: 'grid', gridTemplateColumns }}>
          {cells}
        </div>
      );
    },
    [rows, renderRow, keyOf, columns, firstLine],
  );
  const guessHeight = useCallback(
    (line: number) => {
      const item = rows[(line - firstLine) * columns];
      if (item === undefined) return 0;
      return heightOf ? heightOf(item) : FIRST_GUESS_PX;
    },
    [rows, columns, heightOf, firstLine],
  );
  const end = firstLine + Math.ceil(rows.length / columns);
  const chunk = Math.round(CHUNK / columns) || 1;
  const branch = BRANCH * chunk;
  return (
    <NearbyContext value={nearby}>
      <GuessHeightContext value={guessHeight}>
        <DrawLineContext value={drawLine}>
          <DrawnAtOnceContext value={end - drawnAtOnce}>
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
          </DrawnAtOnceContext>
        </DrawLineContext>
      </GuessHeightContext>
    </NearbyContext>
  );
}

interface BrowserRowsProps<Item> extends RowSource<Item> {
  nearby: Nearby | null;
  /** The number of the first line, where others come before it: each line then keeps its own. */
  firstLine?: number;
  /** The numbers that lines can be divided at, the first one included. */
  parts?: readonly number[];
  /** How many lines at the end stand there from the first frame on. */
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
    const root = view.current?.getScrollableNode() as unknown as Element;
    const watch = new Nearby(root);
    setNearby(watch);
    // The scroller's own news of its content's size costs a layout for every row that comes.
    const sizes = new ResizeObserver(([content]) => {
      if (content) tellSize.current?.(content.contentRect.width, content.contentRect.height);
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
  const guessHeight = useContext(GuessHeightContext);
  const drawnAtOnce = useContext(DrawnAtOnceContext);
  const [height, setHeight] = useState<number | null>(() =>
    end > drawnAtOnce
      ? null
      : startsOf(first, end, 1).reduce((sum, line) => sum + guessHeight(line), 0),
  );
  useLayoutEffect(() => {
    if (box.current) return nearby?.watch(box.current, setHeight);
  }, [nearby]);
  return (
    // What isn't drawn yet can't be what a browser keeps in place.
    <div ref={box} style={height === null ? undefined : { height, overflowAnchor: 'none' }}>
      {height === null && <Lines first={first} end={end} />}
    </div>
  );
});

function Lines({ first, end }: LinesProps) {
  const drawLine = useContext(DrawLineContext);
  return startsOf(first, end, 1).map(drawLine);
}

type SetHeight = (height: number | null) => void;

/** Tells each chunk when it comes into reach, and what height to keep when it leaves. */
export class Nearby {
  private readonly chunks = new Map<Element, SetHeight>();
  private readonly observer: IntersectionObserver;

  constructor(root: Element) {
    this.observer = new IntersectionObserver(
      // Not urgent: what comes is still out of view, and drawing it may take several frames.
      (changes) =>
        startTransition(() => {
          for (const { target, isIntersecting, boundingClientRect } of changes) {
            const { height } = boundingClientRect;
            // Without a height the whole page is hidden: it comes back as it was.
            if (isIntersecting || height > 0)
              this.chunks.get(target)?.(isIntersecting ? null : height);
          }
        }),
      { root, rootMargin: REACH },
    );
  }

  watch(chunk: Element, setHeight: SetHeight): () => void {
    this.chunks.set(chunk, setHeight);
    this.observer.observe(chunk);
    return () => {
      this.chunks.delete(chunk);
      this.observer.unobserve(chunk);
    };
  }

  stop(): void {
    this.observer.disconnect();
  }
}
