import {
  type ComponentRef,
  createContext,
  memo,
  type ReactNode,
  useContext,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { ScrollView } from 'react-native';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import type { VirtualRowsProps } from './virtualRowsProps';

/** How far beyond the view rows are drawn. */
const REACH = '600px 0px';
const FIRST_GUESS_PX = 100;
/** Lines hang in groups: React and the browser go through all neighbours of one that changes. */
const GROUP = 25;

type DrawLine = (index: number) => ReactNode;

const DrawLineContext = createContext<DrawLine>(() => null);
const NearbyContext = createContext<Nearby | null>(null);

/**
 * A scroller that draws only the lines in view. The browser itself tells which those are: no line
 * is measured, and nothing runs for a scroll that brings no new one into reach.
 */
export function VirtualRows<Item>({
  rows,
  renderRow,
  keyOf,
  columns = 1,
  scroller,
  header,
  footer,
  scrollProps: { onContentSizeChange, ...scrollProps },
}: VirtualRowsProps<Item>) {
  const view = useRef<ComponentRef<typeof ScrollView>>(null);
  useImperativeHandle(scroller, () => ({ scrollTo: (to) => view.current?.scrollTo(to) }));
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
  }, []);

  const drawLine: DrawLine = (line) => {
    const items = rows.slice(line * columns, (line + 1) * columns);
    const cells = items.map((item, i) => (
      <ErrorBoundary key={keyOf(item)} name="row of a list">
        {renderRow(item, line * columns + i)}
      </ErrorBoundary>
    ));
    if (columns === 1) return cells;
    const gridTemplateColumns = `repeat(${columns}, minmax(0, 1fr))`;
    return <div style={{ display: 'grid', gridTemplateColumns }}>{cells}</div>;
  };
  const lineCount = Math.ceil(rows.length / columns);
  const groups = Array.from({ length: Math.ceil(lineCount / GROUP) }, (_, i) => i * GROUP);
  return (
    <ScrollView {...scrollProps} ref={view} scrollEventThrottle={100}>
      {header}
      <NearbyContext value={nearby}>
        <DrawLineContext value={drawLine}>
          {nearby &&
            groups.map((first) => (
              <Group key={first} first={first} count={Math.min(GROUP, lineCount - first)} />
            ))}
        </DrawLineContext>
      </NearbyContext>
      {footer}
    </ScrollView>
  );
}

const Group = memo(({ first, count }: { first: number; count: number }) => {
  const [box, height] = useKeptHeight(FIRST_GUESS_PX * count);
  const indexes = Array.from({ length: height === null ? count : 0 }, (_, i) => first + i);
  return (
    <div ref={box} style={keepHeight(height)}>
      {indexes.map((index) => (
        <Line key={index} index={index} />
      ))}
    </div>
  );
});

const Line = memo(({ index }: { index: number }) => {
  const [box, height] = useKeptHeight(FIRST_GUESS_PX);
  return (
    <div ref={box} style={keepHeight(height)}>
      {height === null && <LineContent index={index} />}
    </div>
  );
});

const LineContent = ({ index }: { index: number }) => useContext(DrawLineContext)(index);

const keepHeight = (height: number | null) => (height === null ? undefined : { height });

/** The height that a box keeps while what it shows is out of reach; null while it is drawn. */
function useKeptHeight(guess: number) {
  const nearby = useContext(NearbyContext);
  const box = useRef<HTMLDivElement>(null);
  const [height, setHeight] = useState<number | null>(guess);
  useLayoutEffect(() => {
    if (box.current) return nearby?.watch(box.current, setHeight);
  }, [nearby]);
  return [box, height] as const;
}

type SetHeight = (height: number | null) => void;

/** Tells each group and line when it comes into reach, and what height to keep when it leaves. */
class Nearby {
  private readonly lines = new Map<Element, SetHeight>();
  private readonly observer: IntersectionObserver;

  constructor(root: Element) {
    this.observer = new IntersectionObserver(
      (changes) => {
        for (const { target, isIntersecting, boundingClientRect } of changes) {
          this.lines.get(target)?.(isIntersecting ? null : boundingClientRect.height);
        }
      },
      { root, rootMargin: REACH },
    );
  }

  watch(line: Element, setHeight: SetHeight): () => void {
    this.lines.set(line, setHeight);
    this.observer.observe(line);
    return () => {
      this.lines.delete(line);
      this.observer.unobserve(line);
    };
  }

  stop(): void {
    this.observer.disconnect();
  }
}
