/*
 * Draws a trophy's picture on a dark square inside a colored frame, with its difficulty written
 * below. Frame and picture come from one reactive read, so they change together; a null trophy
 * gives a black frame that says "UNKNOWN" around an empty ground.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { AppThemeBuilder, usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { TrophyImage } from './TrophyImage';
import { type Trophy, trophyLook, trophyPicture } from './trophyLook';

interface TrophyThumbnailProps {
  trophy: Ref<Trophy | null>;
  width: number;
}

/** A trophy's picture, framed in the metal that says how hard it is to get. */
export function TrophyThumbnail({ trophy, width }: TrophyThumbnailProps) {
  const { look, picture } = useReactive(() => ({
    look: trophyLook(trophy.value),
    picture: trophyPicture(trophy.value),
  }));
  // The label is a seventh of the width but at most 11: a width of 56 gives 8, and 80 would give
  // 11.4 and is held at 11.
  return (
    <View style={[styles.frame, { width, backgroundColor: look.frame }]}>
      <AppThemeBuilder brightness="dark">
        <Ground>
          <TrophyImage picture={picture} />
        </Ground>
      </AppThemeBuilder>
      <AppText
        variant="labelSmall"
        size={Math.min(11, width / 7)}
        color={look.text}
        align="center"
        numberOfLines={1}
        style={styles.label}
      >
        {look.label.toUpperCase()}
      </AppText>
    </View>
  );
}

/**
 * Has to be rendered inside the dark AppThemeBuilder for `usePalette` to yield the dark
 * background, so it can't be merged into TrophyThumbnail.
 */
function Ground({ children }: { children: React.ReactNode }) {
  const { background } = usePalette();
  return <View style={[styles.picture, { backgroundColor: background }]}>{children}</View>;
}

/**
 * The padding of 1.5 is what shows as the frame. The picture's radius is smaller by the same 1.5,
 * which keeps both curves parallel.
 */
const styles = StyleSheet.create({
  frame: { padding: 1.5, borderRadius: radius.md, overflow: 'hidden' },
  picture: {
    aspectRatio: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md - 1.5,
    overflow: 'hidden',
  },
  label: { marginTop: space.xxs, paddingHorizontal: space.xxs },
});
