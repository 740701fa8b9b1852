/*
 * Offers a switch for playing videos automatically. The switch shows the value held by
 * AccountService and writes to the stored preference, with no form or save button in between.
 */
import { ScrollView, StyleSheet } from 'react-native';
import { AccountService, autoplayVideosPref } from '@/services/account/AccountService';
import { SwitchRow } from '@/ui/forms/inputs/SwitchRow';
import { BottomRoom } from '@/ui/layout/BottomRoom';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';

/** The settings that hold for this device alone. */
export function SystemPreferencesScreen() {
  // Subscribes to the service's ref, so the switch follows the value held there and keeps no state
  // of its own.
  const autoplay = useRefValue(AccountService.instance.autoplayVideos);
  return (
    <PageFrame title="System Preferences">
      <ScrollView contentContainerStyle={styles.page}>
        <SwitchRow
          label="Autoplay videos"
          isOn={autoplay}
          onChange={(isOn) => void autoplayVideosPref.set(isOn)}
        />
        <BottomRoom />
      </ScrollView>
    </PageFrame>
  );
}

const styles = StyleSheet.create({ page: { padding: space.lg } });
