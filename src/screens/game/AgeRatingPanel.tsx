import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import { ageRatingImages, ageRatingLogo } from '@/ui/assets/badges';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';
import { ageLevelOf, contentDescriptors } from './ageRating';

const names = { 'all-ages': 'All ages', teen: 'Teen', mature: 'Mature' };

/** For whom a game is, and why; black and white under every theme, as on a box. */
export function AgeRatingPanel({ game }: { game: Ref<Game> }) {
  const { level, descriptors } = useReactive(() => ({
    level: ageLevelOf(game.value),
    descriptors: contentDescriptors(game.value),
  }));
  if (!level) return null;
  const { badge, tag } = ageRatingImages[level];
  const name = names[level];
  return (
    <View
      accessible
      role="img"
      aria-label={[`Age rating: ${name}`, ...descriptors].join(', ')}
      style={[styles.panel, descriptors.length === 0 && styles.alone]}
    >
      <View style={[styles.level, descriptors.length > 0 && styles.spaced]}>
        <Image source={tag} accessibilityLabel="" style={styles.tag} />
        <Image source={badge} accessibilityLabel="" style={styles.badge} />
        <Image source={ageRatingLogo} accessibilityLabel="" style={styles.logo} />
      </View>
      {descriptors.length > 0 && (
        <View style={styles.descriptors}>
          {descriptors.map((text) => (
            <AppText key={text} size={12} weight={700} color="#000000" numberOfLines={2}>
              {text}
            </AppText>
          ))}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    flexDirection: 'row',
    padding: space.xs,
    borderRadius: radius.sm,
    backgroundColor: '#000000',
  },
  alone: { alignSelf: 'flex-start' },
  level: { width: 112, alignItems: 'center', justifyContent: 'center', gap: space.xs },
  spaced: { marginRight: space.xs },
  tag: { width: 80, height: 16 },
  badge: { width: 80, height: 80 },
  logo: { width: 76, height: 8 },
  descriptors: {
    flex: 1,
    minHeight: 112,
    padding: space.xs,
    backgroundColor: '#ffffff',
    borderTopRightRadius: radius.sm,
    borderBottomRightRadius: radius.sm,
  },
});
