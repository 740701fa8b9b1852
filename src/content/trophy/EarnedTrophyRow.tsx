/*
 * Shows an earned trophy as a row that opens the trophy's page, with a link to its game inside.
 * The press area is a sibling that fills the row and is drawn first, beneath the rest. Picture and
 * words let touches through to it, while the game's name in TrophySourceLine can take taps of its
 * own.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { UserGameTrophy, UserSiteTrophy } from '@/models';
import { type EarnedTrophy, TrophyType } from '@/models/trophy';
import { openTrophyPage } from '@/pages/games';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';
import { RelativeTimeText } from '@/ui/time/RelativeTimeText';
import { Tappable } from '@/ui/touch/Tappable';
import { TrophySourceLine } from './TrophySourceLine';
import { TrophyThumbnail } from './TrophyThumbnail';
import type { Trophy } from './trophyLook';

/** A trophy that somebody earned. */
export function EarnedTrophyRow({ earned }: { earned: EarnedTrophy }) {
  // Reads the earned record and the trophy it points to in one go, so the row follows changes of
  // both. A missing trophy and an empty title both read "a trophy".
  const { held, trophy, title } = useReactive(() => {
    const held: UserGameTrophy | UserSiteTrophy = earned.value;
    const trophy: Ref<Trophy | null> =
      held.type === TrophyType.game ? held.gameTrophy : held.siteTrophy;
    return { held, trophy, title: trophy.value?.title || 'a trophy' };
  });
  const isGameTrophy = held.type === TrophyType.game;
  return (
    <View style={styles.row}>
      <Tappable
        aria-label={`Earned ${title}`}
        onPress={() => void openTrophyPage({ id: held.id, trophy: earned, isGameTrophy })}
        style={[StyleSheet.absoluteFill, styles.corners]}
      />
      <View style={styles.untouched}>
        <TrophyThumbnail trophy={trophy} width={80} />
      </View>
      <View style={styles.texts}>
        <AppText weight={700} numberOfLines={3} style={styles.untouched}>
          Earned <TextSpan color="link">{title}</TextSpan>
        </AppText>
        <RelativeTimeText date={held.loggedOn} size={13} color="fgMuted" style={styles.untouched} />
        <TrophySourceLine trophy={held} />
      </View>
    </View>
  );
}

/**
 * `box-none` makes only the column itself ignore touches, so the link in it still works; `none`
 * shuts out the children as well.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingVertical: space.sm,
    paddingHorizontal: space.md,
  },
  corners: { borderRadius: radius.sm },
  texts: { flex: 1, gap: space.xxs, pointerEvents: 'box-none' },
  untouched: { pointerEvents: 'none' },
});
