import { Fragment, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { PayloadActionService } from '@/services/actions/PayloadActionService';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { fetchedView } from '@/ui/states/fetchedView';

// Nobody has anything to celebrate before the first screen stands.
const NoticeHost = fetchedView(
  'notices',
  () => import('@/shell/notices/NoticeHost').then((m) => m.NoticeHost),
  () => null,
);

/** What floats above every page: overlays that features put there, and notices. */
export function FloatingViews() {
  const service = PayloadActionService.instance;
  const overlays = useRefValue(service.keyedOverlays);
  const hasNotices = useRefValue(service.notices).length > 0;
  useEffect(() => {
    PayloadActionService.instance.drawsOverlays = true;
    return () => {
      PayloadActionService.instance.drawsOverlays = false;
    };
  }, []);
  if (overlays.length === 0 && !hasNotices) return null;
  return (
    <View style={styles.layer}>
      {overlays.map(({ key, render }) => (
        <Fragment key={key}>{render()}</Fragment>
      ))}
      {hasNotices && <NoticeHost />}
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none', overflow: 'hidden' },
});
