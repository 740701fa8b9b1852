import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { PageBar } from '@/ui/layout/PageFrame';
import { usePageTitle } from '@/ui/layout/usePageTitle';
import { AppText } from '@/ui/text/AppText';
import { AppThemeBuilder, usePalette } from '@/ui/theme/AppThemeScope';
import { useBarsOver } from '@/ui/theme/useBarsOver';
import type { Fold } from './fold';

interface FoldingBarProps {
  title: string;
  actions?: ReactNode;
  fold: Fold;
  isFolded: boolean;
}

/** How long before the header is gone its bar covers it, and then says what it was about. */
const COVERS = { from: 56, to: 28 };
const SPEAKS = { from: 28, to: 0 };

/** Lies on the header's picture, and becomes an ordinary bar with a title when that is gone. */
export function FoldingBar({ title, actions, fold, isFolded }: FoldingBarProps) {
  const { background } = usePalette();
  usePageTitle(title);
  useBarsOver(isFolded ? null : 'dark');
  const covers = useAppearing(fold, COVERS);
  const speaks = useAppearing(fold, SPEAKS);
  return (
    <View style={styles.bar}>
      <View style={styles.shade} />
      <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: background }, covers]} />
      <AppThemeBuilder brightness={isFolded ? undefined : 'dark'}>
        <PageBar
          actions={actions}
          title={
            <Animated.View aria-hidden={!isFolded} style={speaks}>
              <AppText variant="titleLarge" role="heading" numberOfLines={1}>
                {title}
              </AppText>
            </Animated.View>
          }
        />
      </AppThemeBuilder>
    </View>
  );
}

function useAppearing({ offset, height }: Fold, { from, to }: { from: number; to: number }) {
  return useAnimatedStyle(() => {
    const left = height - offset.value;
    return { opacity: Math.min(Math.max((from - left) / (from - to), 0), 1) };
  }, [offset, height, from, to]);
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'box-none' },
  shade: {
    ...StyleSheet.absoluteFill,
    bottom: -16,
    backgroundImage: 'linear-gradient(rgba(0,0,0,0.45), transparent)',
    pointerEvents: 'none',
  } as object,
});
