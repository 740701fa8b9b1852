/*
 * Builds a dialog that congratulates a creator and hands back the promise of the call that opens
 * it. The level travels as a ref from the exported function into the dialog component, which reads
 * it there. The closing function that the dialog supplies becomes the action of the one button.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { CreatorExperienceLevelModel } from '@/models/creatorExperience';
import { AccountService } from '@/services/account/AccountService';
import { AppButton } from '@/ui/button/AppButton';
import { type CloseModal, showAppDialog } from '@/ui/dialogs/showAppDialog';
import { ProgressRing } from '@/ui/motion/ProgressRing';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { NoticeCard } from '@/ui/sections/NoticeCard';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { UserAvatar } from '../user/UserAvatar';

/**
 * The ref is passed on unread, so that the component can take its value through a hook while it
 * renders.
 */
type Level = Ref<CreatorExperienceLevelModel>;

/** Congratulates a creator on a new level. */
export const showCreatorLevelUp = ({ level }: { level: Level }): Promise<unknown> =>
  showAppDialog((close) => <CreatorLevelUpDialog level={level} onClose={close} />, {
    dismissible: true,
  });

function CreatorLevelUpDialog({
  level: ref,
  onClose,
}: {
  level: Level;
  onClose: CloseModal<unknown>;
}) {
  // One value fills three places: for level 3, the ring's label and the line under it both say
  // "Level 3", and the reward card shows the text of the ability.
  const { level, abilityDisplay } = useRefValue(ref);
  // The double negation matters for an empty ability text: it becomes false and draws nothing,
  // whereas a bare empty string would end up as a child of the View, outside a text element.
  return (
    <View style={styles.column}>
      <AppText size={19} weight={700} align="center" role="heading">
        Your creator level increased!
      </AppText>
      <ProgressRing value={1} size={120} label={`Level ${level}`}>
        <UserAvatar
          user={AccountService.instance.userRef}
          size={96}
          showMarks={false}
          showFrame={false}
        />
      </ProgressRing>
      <AppText weight={700}>{`Level ${level}`}</AppText>
      {!!abilityDisplay && (
        <NoticeCard color="surfaceAlt" style={styles.reward}>
          <AppText variant="labelSmall">Reward</AppText>
          <AppText>{abilityDisplay}</AppText>
        </NoticeCard>
      )}
      <AppButton label="Close" variant="solid" block onPress={() => onClose()} />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: space.lg },
  reward: { alignSelf: 'stretch', gap: space.xs },
});
