/*
 * Phones make no view of a box that has no look of its own: what it holds goes into the next view
 * around it. Once the box is transparent, say, it gets a view after all, and all in it is taken out
 * of the window and put back. `collapsable={false}` gives it one from the start.
 */
import type { ViewProps } from 'react-native';
import type { TestInstance } from 'test-renderer';

type Props = ViewProps & { handlerTags?: unknown };

export interface Fiber {
  type: unknown;
  memoizedProps: Props | null;
  child: Fiber | null;
  sibling: Fiber | null;
}

/** What loses something on the way: the keyboard, a finger, its picture. */
const DELICATE = /ScrollView|TextInput|WebView|Video|Camera/;
const TOUCHED = /^on.*(Responder|Touch|Pointer|Click)/;

/** Whether a box is a view around its content, as `ViewShadowNode.cpp` of React Native has it. */
function holdsContent(props: Props): boolean {
  const { StyleSheet } = require('react-native');
  const look = { ...StyleSheet.flatten(props.style), ...props };
  return Boolean(
    look.collapsable === false ||
      look.handlerTags ||
      look.accessible ||
      look.nativeID ||
      look.id ||
      look['aria-hidden'] ||
      (look.importantForAccessibility ?? 'auto') !== 'auto' ||
      /^(none|box-only)$/.test(look.pointerEvents ?? '') ||
      (look.opacity ?? 1) !== 1 ||
      (look.overflow ?? 'visible') !== 'visible' ||
      look.display === 'none' ||
      look.transform?.length > 0 ||
      look.filter?.length > 0 ||
      look.zIndex !== undefined ||
      look.elevation ||
      Object.keys(props).some((name) => TOUCHED.test(name) && props[name as keyof Props]),
  );
}

/** Whether the system knows of a box at all. A color alone makes a view, which holds nothing. */
export function isView(props: Props): boolean {
  const { backgroundColor, borderWidth } =
    require('react-native').StyleSheet.flatten(props.style) ?? {};
  return holdsContent(props) || Boolean(backgroundColor || borderWidth || props.tabIndex === 0);
}

/** Which boxes around a view hold it. If that changes, it has been out of the window. */
export function placeInWindow({ parent }: TestInstance): string {
  if (!parent) return '';
  const isHeld = parent.type !== 'View' || holdsContent(parent.props);
  return `${isHeld ? 'view' : 'box'} ${placeInWindow(parent)}`;
}

function findDelicate(first: Fiber | null): string | undefined {
  for (let part = first; part; part = part.sibling) {
    const { type, memoizedProps } = part;
    if (typeof type === 'string' && DELICATE.test(type)) return type;
    if (memoizedProps?.handlerTags) return 'a gesture';
    const inside = findDelicate(part.child);
    if (inside) return inside;
  }
}

/** Complains where a box becomes a view, or is one no longer, around something that minds. */
export function watchBox({ child: box }: Fiber, before: Props, now: Props): void {
  if (box?.type !== 'View' || holdsContent(before) === holdsContent(now)) return;
  const delicate = findDelicate(box.child);
  if (!delicate) return;
  const look = JSON.stringify(require('react-native').StyleSheet.flatten(now.style));
  console.error(`This takes ${delicate} out of the window, and puts it back: ${look}`);
}
