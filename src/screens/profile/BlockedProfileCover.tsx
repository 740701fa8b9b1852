import { StyleSheet, View } from 'react-native';
import { openBlockedUsersSettings } from '@/pages/settings';
import { AppButton } from '@/ui/button/AppButton';
import { AppIcon } from '@/ui/icons/AppIcon';
import { PageFrame } from '@/ui/layout/PageFrame';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/** Asks whether to look at somebody whom the reader has blocked. */
export const BlockedProfileCover = ({ onProceed }: { onProceed: () => void }) => (
  <PageFrame title="Blocked User">
    <View style={styles.column}>
      <AppIcon name="friend-remove-2" size={64} color="accent" />
      <AppText size={20} weight={700} align="center" role="heading">
        You blocked this user.
      </AppText>
      <AppText align="center">Are you sure you want to view their profile?</AppText>
      <AppButton
        label="Proceed to Profile"
        capitalize={false}
        variant="outline"
        onPress={onProceed}
      />
      <AppButton
        label="Manage Blocked Users"
        capitalize={false}
        onPress={() => void openBlockedUsersSettings()}
      />
    </View>
  </PageFrame>
);

const styles = StyleSheet.create({
  column: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.md,
    padding: space.xl,
  },
});
