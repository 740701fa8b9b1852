import { useContext, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { QuestModel } from '@/models';
import { RouteContext } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';
import { celebrateFirst } from '@/services/actions/celebrations';
import { actOnQuest, type QuestAction } from '@/services/quests/actOnQuest';
import type { QuestRewardEntry } from '@/services/quests/questRewards';
import { AppButton } from '@/ui/button/AppButton';
import { usePageFoot } from '@/ui/growl/pageFoot';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { showQuestRewards } from './showQuestRewards';

const labels: Record<QuestAction, string> = {
  accept: 'Accept quest',
  collect: 'Collect rewards',
};

const lateNews: Record<QuestAction, string> = {
  accept: 'Quest accepted!',
  collect: 'Your rewards were collected!',
};

/** Sends the action. Null where there is nothing to celebrate, and the user knows why. */
async function send(
  quest: Ref<QuestModel>,
  action: QuestAction,
): Promise<QuestRewardEntry[] | null> {
  try {
    const rewards = await actOnQuest(quest, action);
    if (!rewards) showGrowlSnackbar('success', { message: lateNews[action] });
    return rewards;
  } catch (error) {
    showErrorGrowl(error);
    return null;
  }
}

/** The button to accept a quest, or to collect its rewards. */
export function QuestActionBar({ quest }: { quest: Ref<QuestModel> }) {
  const { bottom } = useSafeAreaInsets();
  const { background } = usePalette();
  const foot = usePageFoot();
  const action = useReactive((): QuestAction => (quest.value.canAccept ? 'accept' : 'collect'));
  const [busyWith, setBusyWith] = useState<QuestAction | null>(null);

  // The bar goes once there is nothing left to do, but its page is still there.
  const page = useContext(RouteContext);
  const isBusy = useRef(false);

  const act = async () => {
    if (isBusy.current) return;
    isBusy.current = true;
    setBusyWith(action);
    const rewards = await send(quest, action);
    isBusy.current = false;
    setBusyWith(null);
    if (!rewards || (action === 'collect' && rewards.length === 0)) return;
    if (page && rootNavigator.peek().includes(page))
      await showQuestRewards({ quest, rewards, action });
  };
  return (
    <View
      {...foot}
      style={[styles.bar, { paddingBottom: bottom + space.md, backgroundColor: background }]}
    >
      <AppButton
        label={labels[busyWith ?? action]}
        variant="solid"
        primary
        block
        loading={busyWith !== null}
        onPress={() => void celebrateFirst(act)}
      />
    </View>
  );
}

const styles = StyleSheet.create({ bar: { padding: space.md } });
