import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import { openUserProfile } from '@/pages/profiles';
import { useEnclosingFold } from '@/ui/folding/fold';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

const AVATAR = 64;
const RIM = 4;
/** How far it hangs below the picture that it stands on. */
const BELOW = 16;
/** It is gone after so much scrolling. */
const FADES_WITHIN = 50;

/** The developer of the game, on the lower edge of its picture. */
export function GameDeveloperBadge({ game }: { game: Ref<Game> }) {
  const { background } = usePalette();
  const { scrolled } = useEnclosingFold();
  const { developer, displayName, username } = useReactive(() => {
    const { developer } = game.value;
    const { displayName, username } = developer.value;
    return { developer, displayName, username };
  });
  const fading = useAnimatedStyle(
    () => ({ opacity: 1 - Math.min(Math.max(scrolled.value / FADES_WITHIN, 0), 1) }),
    [scrolled],
  );
  return (
    <Animated.View style={[styles.place, fading]}>
      <Tappable
        aria-label={`By ${displayName}, @${username}`}
        onPress={() => void openUserProfile({ user: developer, allowSelf: true })}
        style={styles.badge}
      >
        <View style={[styles.rim, { backgroundColor: background }]}>
          <UserAvatar user={developer} size={AVATAR} />
        </View>
        <View style={styles.names}>
          <AppText size={15} weight={700} color="#ffffff" numberOfLines={1} style={styles.shadow}>
            {displayName}
          </AppText>
          <AppText size={12} color="#ffffff" numberOfLines={1} style={styles.shadow}>
            {`@${username}`}
          </AppText>
        </View>
      </Tappable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: { marginTop: BELOW - AVATAR - 2 * RIM, paddingHorizontal: space.md },
  badge: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    flexDirection: 'row',
    gap: space.sm,
    borderRadius: radius.pill,
  },
  rim: { padding: RIM, borderRadius: AVATAR },
  names: {
    flexShrink: 1,
    justifyContent: 'flex-end',
    paddingBottom: BELOW + space.xs,
    paddingRight: space.md,
  },
  shadow: {
    textShadowColor: 'rgba(0, 0, 0, 0.6)',
    textShadowOffset: { width: 0.5, height: 0.5 },
    textShadowRadius: 1.5,
  },
});
