/*
 * Names where a trophy comes from, beside a small icon. The `type` of the record picks both: a
 * game gets its title as a link to its page, the site gets fixed words.
 */
import { StyleSheet, View } from 'react-native';
import type { UserGameTrophy, UserSiteTrophy } from '@/models';
import { TrophyType } from '@/models/trophy';
import { openGamePage } from '@/pages/games';
import { AppIcon } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { radius } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface TrophySourceLineProps {
  trophy: UserGameTrophy | UserSiteTrophy;
  size?: number;
}

/** The giver of a trophy: a game, which a tap opens, or the site itself. */
export const TrophySourceLine = ({ trophy, size = 13 }: TrophySourceLineProps) => (
  <View style={styles.line}>
    <AppIcon
      name={trophy.type === TrophyType.game ? 'gamepad' : 'quorvel'}
      size={size}
      color="fgMuted"
    />
    {trophy.type === TrophyType.game ? (
      <GameName trophy={trophy} size={size} />
    ) : (
      <AppText size={size} color="fgMuted">
        Quorvel Trophy
      </AppText>
    )}
  </View>
);

/**
 * A component of its own, so that its hook runs for games' trophies alone. "Game Trophy" stands in
 * while the game or its title is missing; the tap goes by `gameId` and doesn't need the game to be
 * there.
 */
function GameName({ trophy, size }: { trophy: UserGameTrophy; size: number }) {
  const title = useReactive(() => trophy.game.value?.title ?? 'Game Trophy');
  return (
    <Tappable
      role="link"
      aria-label={title}
      hitSlop={10}
      onPress={() => void openGamePage({ id: trophy.gameId })}
      style={styles.game}
    >
      <AppText size={size} color="link" numberOfLines={2}>
        {title}
      </AppText>
    </Tappable>
  );
}

/**
 * `box-none` lets touches beside the name reach what lies beneath, such as the press area of
 * EarnedTrophyRow.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 6, pointerEvents: 'box-none' },
  game: { flexShrink: 1, borderRadius: radius.sm },
});
