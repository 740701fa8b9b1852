/*
 * Tells the user that the app is too old to go on and offers one button, which opens the store
 * page. The page has no bar, and the screen holds no state.
 */
import { StyleSheet, View } from 'react-native';
import { storeReview } from '@/platform/storeReview';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { PageFrame } from '@/ui/layout/PageFrame';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';

/** The site no longer speaks with this version. */
export const OutdatedScreen = () => (
  <PageFrame bar={null}>
    <View style={styles.column}>
      <IllustrationImage illustration={illustrations.maintenance} />
      <AppText variant="bodyLarge" align="center" role="alert" style={styles.message}>
        Your version of the app is outdated and must be updated.
      </AppText>
      <AppButton
        label="Get the app update"
        variant="solid"
        primary
        block
        onPress={() => void storeReview.openStorePage()}
      />
    </View>
  </PageFrame>
);

/**
 * The column fills the height so that its content sits in the middle, and takes three quarters of
 * the width, which leaves an eighth free on either side.
 */
const styles = StyleSheet.create({
  column: {
    flex: 1,
    width: '75%',
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
  },
  message: { marginTop: 40, marginBottom: 20 },
});
