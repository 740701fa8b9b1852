import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { PageBar } from '@/ui/layout/PageFrame';
import { usePageTitle } from '@/ui/layout/usePageTitle';
import { AppText } from '@/ui/text/AppText';
import { AppThemeBuilder, usePalette } from '@/ui/theme/AppThemeScope';
import { useBarsOver } from '@/ui/theme/useBarsOver';
import { Tappable } from '@/ui/touch/Tappable';
import { type Fold, useHasFolded } from './fold';

interface FoldingBarProps {
  title: string;
  actions?: ReactNode;
  fold: Fold;
  /** Nothing is left of the header, so that only the bar still says what the page is about. */
  isFolded: boolean;
  /** Leads back to the top of the page. */
  onTitlePress: () => void;
}

/** The bar covers what is below it just before the picture would leave it. */
const COVERING = 28;
/** Under the picture stand a face and a name. The bar repeats the name once that has gone. */
const NAME_BELOW_PICTURE = 96;
const SPEAKING = 20;

/** Lies on the header's picture, and becomes an ordinary bar with a title when that is gone. */
export function FoldingBar(props: FoldingBarProps) {
  const { title, actions, fold, isFolded, onTitlePress } = props;
  const { background } = usePalette();
  usePageTitle(title);
  const { height, pictureHeight } = fold;
  const isOverPicture = !useHasFolded(fold, pictureHeight - COVERING / 2);
  useBarsOver(isOverPicture ? 'dark' : null);
  const covers = useAppearing(fold, pictureHeight, COVERING);
  const speaks = useAppearing(fold, Math.min(pictureHeight + NAME_BELOW_PICTURE, height), SPEAKING);
  return (
    <View style={styles.bar}>
      {isOverPicture && <View style={styles.shade} />}
      <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: background }, covers]} />
      <AppThemeBuilder brightness={isOverPicture ? 'dark' : undefined}>
        <PageBar
          actions={actions}
          title={
            <Animated.View aria-hidden={!isFolded} style={speaks}>
              <Tappable
                role="heading"
                pressColor="none"
                disabled={!isFolded}
                onPress={onTitlePress}
              >
                <AppText variant="titleLarge" numberOfLines={1}>
                  {title}
                </AppText>
              </Tappable>
            </Animated.View>
          }
        />
      </AppThemeBuilder>
    </View>
  );
}

/** Comes into view while the header folds through the last `distance` before `by`. */
function useAppearing({ offset }: Fold, by: number, distance: number) {
  return useAnimatedStyle(() => {
    const opacity = 1 - (by - offset.value) / distance;
    return { opacity: by > 0 ? Math.min(Math.max(opacity, 0), 1) : 0 };
  }, [offset, by, distance]);
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1, pointerEvents: 'box-none' },
  shade: {
    ...StyleSheet.absoluteFill,
    bottom: -16,
    backgroundImage: 'linear-gradient(rgba(0,0,0,0.45), transparent)',
    pointerEvents: 'none',
  } as object,
});
