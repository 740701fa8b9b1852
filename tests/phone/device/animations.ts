import { reactModules } from './modules';

interface AnimatedNode {
  type: string;
  outputRange?: unknown[];
  outputType?: string | null;
}

/**
 * What phones animate by themselves they know as numbers and colours. Android makes a view vanish
 * that is to move by a share of its size.
 */
export function connectAnimations(): void {
  Object.assign(reactModules.NativeAnimatedModule ?? {}, {
    createAnimatedNode(_tag: number, { type, outputRange, outputType }: AnimatedNode) {
      const isText = typeof outputRange?.[0] === 'string' && outputType !== 'color';
      if (type === 'interpolation' && isText) {
        console.error(`No phone can animate this by itself: ${outputRange?.join(' to ')}`);
      }
    },
  });
}
