import { type ReactNode, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { BottomRoom } from '@/ui/layout/BottomRoom';
import { VirtualRows } from '@/ui/lists/VirtualRows';
import { useTabRows } from './FoldingTab';
import type { Fold } from './fold';
import type { FoldingRowsProps } from './foldingRowsProps';

/**
 * One native list under the header, which takes the rows of the tab that is shown. What is pinned
 * scrolls with it, and a second one stands still in its place once it would leave: nothing has to
 * keep up with the finger.
 */
export function FoldingRows(props: FoldingRowsProps) {
  const { header, pinned, barHeight, fold, isFolded, tab, scroller, scrollProps } = props;
  const { above, below, ...source } = useTabRows(tab);
  const inPlace = useMemo(
    () => pinned && <Spoken when={!isFolded}>{pinned}</Spoken>,
    [pinned, isFolded],
  );
  return (
    <>
      <VirtualRows
        {...source}
        scroller={scroller}
        scrollProps={{ ...scrollProps, ...jumpsFreely }}
        header={
          <>
            {header}
            {inPlace}
            {above}
          </>
        }
        footer={
          <>
            {below}
            <BottomRoom />
          </>
        }
      />
      {pinned && (
        <InSight at={barHeight} fold={fold}>
          <Spoken when={isFolded}>{pinned}</Spoken>
        </InSight>
      )}
    </>
  );
}

/** Lies out of view until the header is folded. */
function InSight({ at, fold, children }: { at: number; fold: Fold; children: ReactNode }) {
  const { offset, height } = fold;
  const place = useAnimatedStyle(
    () => ({ transform: [{ translateY: offset.value >= height ? 0 : -OUT_OF_VIEW }] }),
    [height],
  );
  return <Animated.View style={[styles.pinned, { top: at }, place]}>{children}</Animated.View>;
}

/** Lets the list jump when another tab's rows come in; otherwise it would try to hold those in view. */
const jumpsFreely = { maintainVisibleContentPosition: { disabled: true } } as object;

const OUT_OF_VIEW = 10_000;

/** Shows only one of the two copies to screen readers. */
const Spoken = ({ when, children }: { when: boolean; children: ReactNode }) => (
  <View
    collapsable={false}
    aria-hidden={!when}
    importantForAccessibility={when ? 'auto' : 'no-hide-descendants'}
  >
    {children}
  </View>
);

const styles = StyleSheet.create({ pinned: { position: 'absolute', left: 0, right: 0 } });
