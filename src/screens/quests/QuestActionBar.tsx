import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { QuestModel } from '@/models';
import { actOnQuest, type QuestAction } from '@/services/quests/actOnQuest';
import { AppButton } from '@/ui/button/AppButton';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';

const labels: Record<QuestAction, string> = {
  accept: 'Accept quest',
  collect: 'Collect rewards',
};

const lateNews: Record<QuestAction, string> = {
  accept: 'Quest accepted!',
  collect: 'Your rewards were collected!',
};

/** What can be done with a quest: taking it on, or collecting what it has earned. */
export function QuestActionBar({ quest }: { quest: Ref<QuestModel> }) {
  const { bottom } = useSafeAreaInsets();
  const { background } = usePalette();
  const action = useReactive((): QuestAction => (quest.value.canAccept ? 'accept' : 'collect'));
  const [busyWith, setBusyWith] = useState<QuestAction | null>(null);

  const act = async () => {
    setBusyWith(action);
    try {
      const rewards = await actOnQuest(quest, action);
      if (!rewards) showGrowlSnackbar('success', { message: lateNews[action] });
    } catch (error) {
      showErrorGrowl(error);
    } finally {
      setBusyWith(null);
    }
  };
  return (
    <View style={[styles.bar, { paddingBottom: bottom + space.md, backgroundColor: background }]}>
      <AppButton
        label={labels[busyWith ?? action]}
        variant="solid"
        primary
        block
        loading={busyWith !== null}
        onPress={() => void act()}
      />
    </View>
  );
}

const styles = StyleSheet.create({ bar: { padding: space.md } });
