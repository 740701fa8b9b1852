import { StyleSheet, View } from 'react-native';
import { PayloadActionService } from '@/services/actions/PayloadActionService';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { fetchedView } from '@/ui/states/fetchedView';

// Nobody has anything to celebrate before the first screen stands.
const NoticeHost = fetchedView(
  'notices',
  () => import('./NoticeHost').then((m) => m.NoticeHost),
  () => null,
);

/** Celebrations above every page. */
export function Notices() {
  const hasAny = useRefValue(PayloadActionService.instance.notices).length > 0;
  if (!hasAny) return null;
  return (
    <View style={styles.layer}>
      <NoticeHost />
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none', overflow: 'hidden' },
});
