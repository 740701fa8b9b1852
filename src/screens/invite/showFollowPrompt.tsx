import { StyleSheet, View } from 'react-native';
import { InviterHeader } from '@/content/user/InviterHeader';
import { showInviterFollowedGrowl } from '@/content/user/showInviterFollowedGrowl';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { followUser } from '@/services/follows/follows';
import { AppButton } from '@/ui/button/AppButton';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { space } from '@/ui/theme/spacing';

/** Asks whether to follow whoever sent the link that was opened. */
export async function showFollowPrompt(inviter: Ref<User>): Promise<void> {
  const wantsTo = await showScrollableSheet<boolean>('follow-prompt', (close) => (
    <View style={styles.column}>
      <InviterHeader user={inviter} purpose="follow" />
      <View style={styles.answers}>
        <View style={styles.answer}>
          <AppButton label="Not now" block onPress={() => close()} />
        </View>
        <View style={styles.answer}>
          <AppButton label="Follow" variant="solid" primary block onPress={() => close(true)} />
        </View>
      </View>
    </View>
  ));
  if (!wantsTo) return;
  await followUser(inviter, 'inviteDialog').then(
    () => showInviterFollowedGrowl(inviter),
    (error) => showErrorGrowl(error),
  );
}

const styles = StyleSheet.create({
  column: { gap: space.md, padding: space.lg },
  answers: { flexDirection: 'row', gap: space.md },
  answer: { flex: 1 },
});
