import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ImageCropView } from '@/content/media/crop/ImageCropView';
import type { CropRect } from '@/models/mediaItem';
import type { CropperArgs } from '@/pages/media';
import { requestBack, useCloser } from '@/routes/back';
import { AppButton } from '@/ui/button/AppButton';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { useBarsOver } from '@/ui/theme/useBarsOver';

/** Dark under every theme, so that nothing competes with the picture. */
export function ImageCropPage({ image, onCrop, ...bounds }: CropperArgs) {
  const { top, bottom } = useSafeAreaInsets();
  useBarsOver('dark');
  const close = useCloser();
  const take = (crop: CropRect) => {
    close();
    onCrop(crop);
  };
  return (
    <AppThemeBuilder brightness="dark">
      <View style={[styles.page, { paddingTop: top, paddingBottom: bottom }]}>
        <View style={styles.bar}>
          <AppButton
            icon="remove"
            iconSize={20}
            textColor="#ffffff"
            accessibilityLabel="Close"
            onPress={() => void requestBack()}
          />
        </View>
        <ImageCropView image={image} bounds={bounds} onCrop={take} />
      </View>
    </AppThemeBuilder>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#000000' },
  bar: { height: 56, justifyContent: 'center', alignItems: 'flex-start', padding: space.xs },
});
