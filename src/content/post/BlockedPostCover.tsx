import { StyleSheet, View } from 'react-native';
import { openBlockedUsersSettings } from '@/pages/settings';
import { AppButton } from '@/ui/button/AppButton';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/** Stands in for the post of somebody whom the user has blocked. */
export const BlockedPostCover = ({ onShow }: { onShow: () => void }) => (
  <View style={styles.cover}>
    <AppIcon name="friend-remove-2" size={64} color="notice" />
    <AppText size={20} weight={700} align="center" role="heading" style={styles.title}>
      You blocked this user.
    </AppText>
    <AppText align="center" style={styles.question}>
      Are you sure you want to view their post?
    </AppText>
    <AppButton label="Show Post" capitalize={false} variant="outline" onPress={onShow} />
    <AppButton
      label="Manage Blocked Users"
      capitalize={false}
      textColor="#b3b3b3"
      onPress={() => void openBlockedUsersSettings()}
    />
  </View>
);

const styles = StyleSheet.create({
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.md,
    padding: space.xl,
    backgroundColor: 'rgba(0, 0, 0, 0.12)',
  },
  title: { marginTop: space.sm },
  question: { marginTop: -space.xs },
});
