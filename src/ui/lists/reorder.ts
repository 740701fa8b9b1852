/** Where a row stands along its list. */
export interface Span {
  start: number;
  size: number;
}

/** Where rows of these sizes stand, one after the other. */
export function spansOf(sizes: readonly number[], gap: number): Span[] {
  let end = -gap;
  return sizes.map((size) => {
    const start = end + gap;
    end = start + size;
    return { start, size };
  });
}

const centre = ({ start, size }: Span) => start + size / 2;

/** The place of a row that was dragged that far: past every row whose middle it has passed. */
export function dropIndex(spans: readonly Span[], from: number, distance: number): number {
  const dragged = spans[from];
  if (!dragged) return from;
  if (distance > 0) {
    const edge = dragged.start + dragged.size + distance;
    return from + spans.slice(from + 1).filter((span) => centre(span) < edge).length;
  }
  const edge = dragged.start + distance;
  return spans.slice(0, from).filter((span) => centre(span) <= edge).length;
}

/** How far a row moves while another one is dragged from one place to the next. */
export function makeWay(index: number, from: number, to: number, room: number): number {
  if (index > from && index <= to) return -room;
  if (index < from && index >= to) return room;
  return 0;
}

/** How far the dragged row itself is from its old place, once it is dropped. */
export function dropDistance(spans: readonly Span[], from: number, to: number): number {
  const [old, next] = [spans[from], spans[to]];
  if (!old || !next) return 0;
  return to > from ? next.start + next.size - (old.start + old.size) : next.start - old.start;
}

export function movedItem<Item>(items: readonly Item[], from: number, to: number): Item[] {
  const moved = [...items];
  moved.splice(to, 0, ...moved.splice(from, 1));
  return moved;
}
