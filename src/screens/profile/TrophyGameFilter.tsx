import { ScrollView, StyleSheet, View } from 'react-native';
import type { TrophyGame } from '@/models';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { AppIcon } from '@/ui/icons/AppIcon';
import { TabLabel } from '@/ui/tabs/TabLabel';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface TrophyGameFilterProps {
  games: readonly TrophyGame[];
  /** The game whose trophies are shown; null for all. */
  chosen: number | null;
  onChoose: (gameId: number | null) => void;
}

const ALL = { id: null, title: 'All Games', count: undefined };

/** Says whose trophies are listed, and offers those of other games. */
export function TrophyGameFilter({ games, chosen, onChoose }: TrophyGameFilterProps) {
  const { muted } = usePalette();
  const shown = games.find(({ id }) => id === chosen) ?? ALL;
  const ask = async () => {
    const choice = await showScrollableSheet<{ id: number | null }>('trophy-games', (close) => (
      <ScrollView role="group" aria-label="Games" style={styles.list}>
        {[ALL, ...games].map((game) => (
          <Tappable
            key={game.id}
            aria-label={game.title}
            aria-selected={game.id === chosen}
            onPress={() => close({ id: game.id })}
            style={styles.option}
          >
            <GameLabel {...game} isSelected={game.id === chosen} />
          </Tappable>
        ))}
      </ScrollView>
    ));
    if (choice) onChoose(choice.id);
  };
  return (
    <Tappable
      aria-label={`Trophies of ${shown.title}`}
      onPress={() => void ask()}
      style={[styles.box, { borderColor: muted }]}
    >
      <GameLabel {...shown} isSelected />
      <AppIcon name="chevron-down" size={16} color="fgMuted" />
    </Tappable>
  );
}

interface GameLabelProps {
  title: string;
  count?: number;
  isSelected: boolean;
}

const GameLabel = ({ title, count, isSelected }: GameLabelProps) => (
  <View style={styles.label}>
    <TabLabel label={title} count={count?.toString()} isSelected={isSelected} />
  </View>
);

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 44,
    margin: space.md,
    paddingHorizontal: space.md,
    borderWidth: 1.5,
    borderRadius: radius.sm,
  },
  label: { flex: 1, alignItems: 'flex-start' },
  list: { flexGrow: 0, flexShrink: 1 },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 48,
    paddingHorizontal: space.lg,
  },
});
