import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { PayloadActionService } from '@/services/actions/PayloadActionService';
import { AppButton } from '@/ui/button/AppButton';
import { useScreenSize } from '@/ui/layout/screenSize';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';
import { ProgressNotice } from './ProgressNotice';

const WIDEST_SCREEN = 375;
/** Below the bar that pages have at their top. */
const TOP = 56;

/** The celebrations at the edge of the screen. Touches beside them reach the page. */
export function NoticeHost() {
  const service = PayloadActionService.instance;
  const notices = useRefValue(service.notices);
  const insets = useSafeAreaInsets();
  const width = Math.min(useScreenSize().width, WIDEST_SCREEN) * 0.9;
  if (notices.length === 0) return null;
  return (
    <View style={[styles.host, { top: insets.top + TOP }]}>
      <AppButton
        icon="remove"
        iconSize={20}
        overlay
        accessibilityLabel="Dismiss all"
        style={styles.dismiss}
        onPress={() => service.removeAllNotices()}
      />
      {notices.map((notice) => (
        <ProgressNotice key={notice.id} notice={notice} width={width} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  host: { position: 'absolute', right: 0, alignItems: 'flex-end', pointerEvents: 'box-none' },
  dismiss: { marginRight: space.md, marginBottom: space.sm },
});
