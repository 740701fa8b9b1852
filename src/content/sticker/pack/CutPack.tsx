import { StyleSheet, View } from 'react-native';
import Animated, { type CSSAnimationKeyframes, cubicBezier } from 'react-native-reanimated';
import type { Ref } from '@/core/ref';
import type { StickerPackModel } from '@/models';
import { useReducedMotion } from '@/ui/motion/motion';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { space } from '@/ui/theme/spacing';
import { StickerPackPicture } from './AppStickerPack';
import type { PackOpening } from './PackOpening';

const settle = cubicBezier(0.19, 1, 0.2, 1);

/** While the site is asked: the pack can hardly wait. */
const shiver: CSSAnimationKeyframes = {
  '0%': { transform: [{ rotate: '0deg' }, { scale: 1 }] },
  '12%': { transform: [{ rotate: '-2.5deg' }, { scale: 1.02 }] },
  '24%': { transform: [{ rotate: '2.5deg' }, { scale: 1.03 }] },
  '36%': { transform: [{ rotate: '-2deg' }, { scale: 1.02 }] },
  '48%': { transform: [{ rotate: '1.5deg' }, { scale: 1.01 }] },
  '60%': { transform: [{ rotate: '0deg' }, { scale: 1 }] },
  '100%': { transform: [{ rotate: '0deg' }, { scale: 1 }] },
};

/** A light runs along the cut, from one edge to the other. */
const run: CSSAnimationKeyframes = {
  '0%': { transform: [{ translateX: '-100%' }] },
  '100%': { transform: [{ translateX: '100%' }] },
};

const LID = 16;
/** The lid and the body overlap a little, so that no gap shows between them. */
const BODY = LID - 1;

/** A pack in two parts, whose lid flies off once it is cut. */
export function CutPack({ opening, pack }: { opening: PackOpening; pack: Ref<StickerPackModel> }) {
  const isStill = useReducedMotion();
  const isWaiting = useComputed(() => opening.stage.value === 'packOpen');
  const isCut = useRefValue(opening.isCut);
  const isLidOff = useRefValue(opening.isLidOff);
  const name = useReactive(() => pack.value.name || 'Sticker pack');
  const picture = <StickerPackPicture pack={pack} />;
  return (
    <View
      accessible
      role="img"
      aria-label={isWaiting ? `Opening ${name}` : name}
      aria-busy={isWaiting}
      style={styles.room}
    >
      <Animated.View
        style={[
          styles.pack,
          isWaiting &&
            !isStill && {
              animationName: shiver,
              animationDuration: 1100,
              animationIterationCount: 'infinite',
            },
        ]}
      >
        <View style={[styles.part, { top: `${BODY}%`, bottom: 0 }]}>
          <View style={[styles.whole, { bottom: 0, height: `${10000 / (100 - BODY)}%` }]}>
            {picture}
          </View>
        </View>
        <Animated.View
          style={[
            styles.part,
            { top: 0, height: `${LID}%` },
            {
              opacity: isLidOff ? 0 : 1,
              transform: isLidOff
                ? [{ translateX: -24 }, { translateY: -48 }, { rotate: '-15deg' }, { scale: 0.8 }]
                : [{ translateX: 0 }, { translateY: 0 }, { rotate: '0deg' }, { scale: 1 }],
              transitionProperty: ['opacity', 'transform'],
              transitionDuration: isStill ? 0 : 1000,
              transitionTimingFunction: ['linear', settle],
            },
          ]}
        >
          <View style={[styles.whole, { top: 0, height: `${10000 / LID}%` }]}>{picture}</View>
        </Animated.View>
        {isCut && !isStill && (
          <View style={styles.cut}>
            <Animated.View
              style={[
                styles.light,
                { animationName: run, animationDuration: 1000, animationFillMode: 'both' },
                { animationTimingFunction: settle },
              ]}
            />
          </View>
        )}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  // A tap on the pack stays there: one beside it closes what was opened.
  room: { paddingHorizontal: space.lg },
  pack: { aspectRatio: 2 / 3 },
  part: { position: 'absolute', left: 0, right: 0, overflow: 'hidden' },
  whole: { position: 'absolute', left: 0, right: 0 },
  cut: {
    position: 'absolute',
    left: -space.md,
    right: -space.md,
    top: `${BODY}%`,
    height: 4,
    overflow: 'hidden',
  },
  light: {
    flex: 1,
    backgroundImage: 'linear-gradient(90deg, transparent, #ffffff, transparent)',
  } as object,
});
