import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { ModalRoute } from '@/routes/AppRoute';
import { closeRoute, pushBuiltRoute } from '@/routes/pushRoute';
import { AppButton } from '@/ui/button/AppButton';
import { AppImage } from '@/ui/image/AppImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';

export function showWholePicture(item: Ref<MediaItem>): Promise<unknown> {
  const route = new ModalRoute({ kind: 'overlay', duration: 200 }, () => (
    <WholePicture item={item} onClose={() => closeRoute(route)} />
  ));
  return pushBuiltRoute(route);
}

function WholePicture({ item, onClose }: { item: Ref<MediaItem>; onClose: () => void }) {
  const { top } = useSafeAreaInsets();
  const url = useReactive(() => item.value.pictureUrl);
  return (
    <View style={styles.page}>
      <AppImage url={url} alt="Picture" fit="contain" />
      <AppButton
        icon="unfullscreen"
        iconSize={20}
        overlay
        accessibilityLabel="Close"
        onPress={onClose}
        style={[styles.close, { top: top + space.md }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#000000' },
  close: { position: 'absolute', right: space.md },
});
