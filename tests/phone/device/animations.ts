import { reactModules } from './modules';

interface AnimatedNode {
  type: string;
  outputRange?: unknown[];
  outputType?: string | null;
  transforms?: { property: string; value?: unknown }[];
}

interface Animation {
  toValue?: number;
}

type EndListener = (end: { finished: boolean; value?: number }) => void;

/** The shares of a size in an animation ("50%"). Colors are texts too, and angles come as numbers. */
function sharesIn({ type, outputRange = [], outputType, transforms = [] }: AnimatedNode) {
  const values = type === 'transform' ? transforms.map(({ value }) => value) : outputRange;
  return outputType === 'color' ? [] : values.filter((value) => typeof value === 'string');
}

/** A view that is to move by a share of its size while Android animates it vanishes, or ends the app. */
export function connectAnimations(): void {
  Object.assign(reactModules.NativeAnimatedModule ?? {}, {
    createAnimatedNode(_tag: number, node: AnimatedNode) {
      const shares = sharesIn(node);
      if (shares.length > 0) console.error(`No phone can animate this: ${shares.join(', ')}`);
    },
    // What moves arrives at once, and the app is told where.
    startAnimatingNode(_id: number, _tag: number, { toValue }: Animation, onEnd: EndListener) {
      setTimeout(() => onEnd({ finished: true, value: toValue }));
    },
  });
}
