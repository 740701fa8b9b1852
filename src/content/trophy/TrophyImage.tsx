import { Image } from 'expo-image';
import { StyleSheet } from 'react-native';
import { AppImage } from '@/ui/image/AppImage';
import type { trophyPicture } from './trophyLook';

/** A trophy's own picture, or the smaller one that its kind usually has. */
export function TrophyImage({ picture }: { picture: ReturnType<typeof trophyPicture> }) {
  if (!picture) return null;
  if ('url' in picture) return <AppImage url={picture.url} fallback={null} />;
  return (
    <Image
      source={picture.asset}
      accessibilityLabel=""
      accessibilityIgnoresInvertColors
      contentFit="contain"
      style={styles.usual}
    />
  );
}

const styles = StyleSheet.create({ usual: { width: '75%', height: '75%' } });
