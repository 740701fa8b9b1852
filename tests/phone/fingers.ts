// What fingers reach on Android. A press looks for what lies below the finger, wherever that is in
// the tree; but what the system itself moves or writes in hears of it only if all views around hold
// that place in their own boxes. Only a layout of the whole screen shows where they don't. (Phones
// leave out views that only lay out others, until somebody gives them more to do.)
import type { TestInstance } from 'test-renderer';
import type { Node, Yoga } from 'yoga-layout/load';

type Style = Record<string, unknown>;
interface Laid {
  view: TestInstance;
  style: Style;
  node: Node;
  inside: Laid[];
}
interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

const SCREEN: Box = { left: 0, top: 0, right: 390, bottom: 844 };
const SYSTEMS_OWN = /^(RCTScrollView|TextInput|RNCWebView|RCTSwitch)$/;
/** Nobody aims at less. */
const SLIVER = 8;
const LETTER = { width: 8, height: 20 };

/** Yoga has a number for each choice: `alignItems: 'flex-end'` is its `ALIGN_FLEX_END`. */
const CHOICES: Record<string, string> = {
  alignContent: 'ALIGN',
  alignItems: 'ALIGN',
  alignSelf: 'ALIGN',
  display: 'DISPLAY',
  flexDirection: 'FLEX_DIRECTION',
  flexWrap: 'WRAP',
  justifyContent: 'JUSTIFY',
  overflow: 'OVERFLOW',
  position: 'POSITION_TYPE',
};
const SIZE = /^(flex|aspect|width|height|min|max)/;
const EDGE = /^(margin|padding|border)?(left|top|right|bottom|horizontal|vertical)?(Width)?$/i;

let yoga: Yoga;

export async function learnLayout(): Promise<void> {
  yoga = await require('yoga-layout/load').loadYoga();
}

function styleOf({ type, props }: TestInstance): Style {
  // The views of Gesture Handler lie around what they watch.
  if (props.handlerTags) return { display: 'contents' };
  // Reanimated keeps beside the style what it has changed of it.
  const { StyleSheet } = require('react-native');
  const style = StyleSheet.flatten([props.style, props.jestAnimatedStyle?.value]);
  if (type !== 'RCTScrollView') return style;
  const flexDirection = props.horizontal ? 'row' : 'column';
  return { flexGrow: 1, flexShrink: 1, flexDirection, overflow: 'scroll', ...style };
}

function dress(node: Node, style: Style): void {
  const set = (name: string, ...values: unknown[]) => {
    const setter = `set${name.charAt(0).toUpperCase()}${name.slice(1)}`;
    (node as unknown as Record<string, (...values: unknown[]) => void>)[setter]?.(...values);
  };
  const numberOf = (...words: unknown[]) =>
    yoga[words.join('_').replace('-', '_').toUpperCase() as keyof Yoga];
  for (const [key, value] of Object.entries(style)) {
    const choice = numberOf(CHOICES[key], value);
    const [isEdge, kind = 'position', side = 'all'] = EDGE.exec(key) ?? [];
    if (choice !== undefined) set(key === 'position' ? 'positionType' : key, choice);
    else if (!/^(-?[\d.]+%?|auto)$/.test(String(value))) continue;
    else if (SIZE.test(key)) set(key, value);
    else if (key === 'gap') set(key, yoga.GUTTER_ALL, value);
    else if (isEdge) set(kind, numberOf('edge', side), value);
  }
}

const textOf = (part: TestInstance | string): string =>
  typeof part === 'string' ? part : part.children.map(textOf).join('');

function build(view: TestInstance): Laid {
  const style = styleOf(view);
  const node = yoga.Node.create();
  dress(node, style);
  const inside: Laid[] = [];
  if (/^Text/.test(view.type)) {
    const length = LETTER.width * (textOf(view).length || 1);
    node.setMeasureFunc((room) => {
      const width = Math.min(length, room || length);
      return { width, height: Math.ceil(length / width) * LETTER.height };
    });
  } else {
    for (const part of view.children) {
      if (typeof part === 'string' || part.type === 'RCTRefreshControl') continue;
      const child = build(part);
      node.insertChild(child.node, inside.length);
      inside.push(child);
    }
  }
  return { view, style, node, inside };
}

const overlap = (a: Box, b: Box): Box => ({
  left: Math.max(a.left, b.left),
  top: Math.max(a.top, b.top),
  right: Math.min(a.right, b.right),
  bottom: Math.min(a.bottom, b.bottom),
});
const isSliver = ({ left, top, right, bottom }: Box) =>
  right - left < SLIVER || bottom - top < SLIVER;
const holds = (outer: Box, { left, top, right, bottom }: Box) =>
  outer.left < left + SLIVER &&
  outer.top < top + SLIVER &&
  outer.right > right - SLIVER &&
  outer.bottom > bottom - SLIVER;

/** Goes through a view and what lies inside. `seen` is the part of the screen that shows them. */
function check(laid: Laid, parent: Box, seen: Box, around: [Box, Style][]): void {
  const { view, style, node, inside } = laid;
  if (style.display === 'none' || style.opacity === 0) return;
  const { left: x, top: y, width, height } = node.getComputedLayout();
  const moves: { translateX?: number; translateY?: number }[] = [style.transform ?? []].flat();
  const left = moves.reduce((sum, move) => sum + (move.translateX ?? 0), parent.left + x);
  const top = moves.reduce((sum, move) => sum + (move.translateY ?? 0), parent.top + y);
  const box = { left, top, right: left + width, bottom: top + height };
  const shown = overlap(seen, box);
  if (SYSTEMS_OWN.test(view.type) && !isSliver(shown)) {
    const missed = around.find(([outer]) => !holds(outer, shown));
    const places = [box, missed].map((place) => JSON.stringify(place)).join(' outside of ');
    if (missed) throw new Error(`No finger on Android reaches the ${view.type} at ${places}.`);
  }
  const isClipped = style.overflow === 'hidden' || style.overflow === 'scroll';
  const boxes = style.display === 'contents' ? around : [...around, [box, style] as [Box, Style]];
  for (const part of inside) check(part, box, isClipped ? shown : seen, boxes);
}

/** Throws where something that the system moves or writes in is seen, but out of reach. */
export function checkReach(screen: TestInstance): void {
  const laid = build(screen);
  laid.node.setWidth(SCREEN.right);
  laid.node.setHeight(SCREEN.bottom);
  laid.node.calculateLayout(SCREEN.right, SCREEN.bottom);
  try {
    check(laid, SCREEN, SCREEN, []);
  } finally {
    laid.node.freeRecursive();
  }
}
