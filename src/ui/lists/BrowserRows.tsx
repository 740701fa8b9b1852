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

type DrawLine = (index: number) => ReactNode;

const DrawLineContext = createContext<DrawLine>(() => null);
const GuessHeightContext = createContext((_line: number): number => FIRST_GUESS_PX);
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
}: RowSource<Item> & { nearby: Nearby | null }) {
  const drawLine = useCallback<DrawLine>(
    (line) => {
      const items = rows.slice(line * columns, (line + 1) * columns);
      const cells = items.map((item, i) => (
        <ErrorBoundary key={keyOf(item)} name="row of a list">
          {renderRow(item, line * columns + i)}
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
    [rows, renderRow, keyOf, columns],
  );
  const guessHeight = useCallback(
    (line: number) => {
      const item = rows[line * columns];
      return heightOf && item !== undefined ? heightOf(item) : FIRST_GUESS_PX;
    },
    [rows, columns, heightOf],
  );
  const lineCount = Math.ceil(rows.length / columns);
  const chunk = Math.round(CHUNK / columns) || 1;
  const branch = BRANCH * chunk;
  return (
    <NearbyContext value={nearby}>
      <GuessHeightContext value={guessHeight}>
        <DrawLineContext value={drawLine}>
          {nearby &&
            startsOf(0, lineCount, branch).map((first) => (
              <Branch
                key={first}
                first={first}
                end={Math.min(first + branch, lineCount)}
                chunk={chunk}
              />
            ))}
        </DrawLineContext>
      </GuessHeightContext>
    </NearbyContext>
  );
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
  const [height, setHeight] = useState<number | null>(() =>
    startsOf(first, end, 1).reduce((sum, line) => sum + guessHeight(line), 0),
  );
  useLayoutEffect(() => {
    if (box.current) return nearby?.watch(box.current, setHeight);
  }, [nearby]);
  return (
    <div ref={box} style={height === null ? undefined : { height }}>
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
