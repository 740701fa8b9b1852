import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ConnectivityService } from '@/services/device/ConnectivityService';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { START_BACKGROUND } from './StartViews';

interface OfflineStartViewProps {
  /** The site was reached, and has refused to answer. */
  isRefused: boolean;
  onRetry: () => void;
}

/** The site has not said who is signed in. */
export function OfflineStartView({ isRefused, onRetry }: OfflineStartViewProps) {
  const online = useRefValue(ConnectivityService.instance.online);
  const message = isRefused
    ? 'Quorvel is having problems right now. Try again in a few minutes.'
    : [
        "Couldn't connect to Quorvel.",
        ...(online ? [] : ['You appear to be offline.']),
        'Check your connection and try again.',
      ].join(' ');
  const insets = useSafeAreaInsets();
  return (
    <AppThemeBuilder brightness="dark">
      <View style={[styles.page, { paddingTop: insets.top, paddingBottom: insets.bottom }]}>
        <IllustrationImage illustration={illustrations.error} />
        <View style={styles.middle}>
          <AppText size={20} align="center" role="alert" style={styles.message}>
            {message}
          </AppText>
          <AppButton label="Retry" variant="outline" onPress={onRetry} />
        </View>
        <View style={styles.foot} />
      </View>
    </AppThemeBuilder>
  );
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: START_BACKGROUND,
  },
  middle: { alignItems: 'center', gap: 28, paddingVertical: 28 },
  // As high as the picture, so that the message stands in the middle.
  foot: { height: 183, flexShrink: 1 },
  message: { maxWidth: 350, paddingHorizontal: space.md },
});
