import { type ReactNode, useContext, useRef, useState } from 'react';
import { Animated, Platform, Pressable, StyleSheet, View } from 'react-native';
import { nativeDriver } from '@/ui/motion/motion';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius } from '@/ui/theme/spacing';
import { TouchAround, usePartPress } from '@/ui/touch/touchAround';
import { DEFAULT_BLOCK_SPACING } from '../ContentViewerStyle';
import type { RenderScope } from '../RenderScope';

const REVEAL_MS = 500;
const LABEL = 'Spoiler: tap to view';

/** Hides what it holds until it is tapped. */
export function Spoiler({ scope, children }: { scope: RenderScope; children: ReactNode }) {
  const { surface } = usePalette();
  const [isRevealed, setRevealed] = useState(false);
  const revealed = useRef(new Animated.Value(0)).current;
  const { blockSpacing = DEFAULT_BLOCK_SPACING } = scope.style;

  const reveal = usePartPress(() => {
    setRevealed(true);
    Animated.timing(revealed, {
      toValue: 1,
      duration: REVEAL_MS,
      useNativeDriver: nativeDriver,
    }).start();
  });
  const isInMessage = useContext(TouchAround) !== null;
  const hidden = revealed.interpolate({ inputRange: [0, 1], outputRange: [1, 0] });
  return (
    <View style={[styles.box, { padding: blockSpacing / 2, backgroundColor: surface }]}>
      <Animated.View
        {...(!isRevealed && outOfReach)}
        // TalkBack says a message as one, and without its spoilers.
        accessible={isRevealed && isInMessage && Platform.OS === 'android'}
        style={{ opacity: revealed }}
      >
        {children}
      </Animated.View>
      <Animated.View
        style={[
          styles.label,
          { opacity: hidden, padding: blockSpacing / 2, pointerEvents: 'none' },
        ]}
      >
        {!isRevealed && (
          <AppText weight={700} color="fgMuted" align="center">
            {LABEL}
          </AppText>
        )}
      </Animated.View>
      {!isRevealed && (
        <Pressable
          role="button"
          aria-label={LABEL}
          onPress={reveal}
          style={StyleSheet.absoluteFill}
        />
      )}
    </View>
  );
}

/** Neither eyes nor fingers, keyboards or screen readers get at it. */
const outOfReach =
  Platform.OS === 'web'
    ? { inert: true }
    : { 'aria-hidden': true, importantForAccessibility: 'no-hide-descendants' as const };

const styles = StyleSheet.create({
  box: { borderRadius: radius.md, overflow: 'hidden' },
  label: { ...StyleSheet.absoluteFill, alignItems: 'center' },
});
