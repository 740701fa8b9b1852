/*
 * Lays out a game as a tappable row of thumbnail, title, optional developer and follower count.
 * The texts are read from the game's ref and from the developer's ref inside it, so a change of
 * either redraws the row.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import { openGamePage } from '@/pages/games';
import { countOf } from '@/ui/format/counts';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { GameThumbnail } from './GameThumbnail';

interface GameListItemProps {
  game: Ref<Game>;
  /**
   * Also adds the developer's name to the label that screen readers speak.
   */
  showDeveloper?: boolean;
  /** In place of opening the game's page. */
  onPress?: () => void;
  /** Above and below. */
  inset?: number;
}

/** A game as a row of a list. */
export function GameListItem({
  game,
  showDeveloper = false,
  onPress = () => void openGamePage({ game }),
  inset = space.sm,
}: GameListItemProps) {
  // The developer is a ref of its own; reading its value in here tracks it as well, so a new
  // display name shows up without a change of the game.
  const { title, developer, followers } = useReactive(() => {
    const { title, developer, followerCount } = game.value;
    return {
      title,
      developer: developer.value.displayName,
      followers: countOf(followerCount, 'follower'),
    };
  });
  // The title may take four lines when it stands alone but two when the developer's line follows,
  // which limits how tall the row grows.
  return (
    <Tappable
      aria-label={showDeveloper ? `${title}, by ${developer}` : title}
      onPress={onPress}
      style={[styles.row, { paddingVertical: inset }]}
    >
      <GameThumbnail game={game} width={112} />
      <View style={styles.texts}>
        <AppText size={15} weight={700} numberOfLines={showDeveloper ? 2 : 4}>
          {title}
        </AppText>
        {showDeveloper && (
          <AppText variant="bodySmall" numberOfLines={1}>
            by <TextSpan weight={700}>{developer}</TextSpan>
          </AppText>
        )}
        <AppText variant="bodySmall" color="fgMuted" numberOfLines={1}>
          {followers}
        </AppText>
      </View>
    </Tappable>
  );
}

/**
 * The texts take the width that the thumbnail leaves, so a long title wraps and is then cut off
 * instead of running out of the row.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.sm,
    borderRadius: radius.sm,
  },
  texts: { flex: 1 },
});
