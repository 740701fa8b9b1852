import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import type { Emoji } from '@/models';
import { type BuiltInEmoji, builtInEmojis } from '@/ui/assets/emojis';
import { AppImage } from '@/ui/image/AppImage';
import { CircleProgress } from '@/ui/motion/CircleProgress';

interface EmojiImageProps {
  /** One of the app's own, or one that the site sent; null while that is on its way. */
  emoji: BuiltInEmoji | Emoji | null;
  /** The size of the text that it stands in. */
  fontSize?: number;
  lineHeight?: number;
}

/** An emoji as high as the line it stands in. */
export function EmojiImage({ emoji, fontSize = 15, lineHeight = 1.428571429 }: EmojiImageProps) {
  const side = fontSize * lineHeight;
  return (
    <View style={[styles.box, { width: side, height: side }]}>
      <Picture emoji={emoji} />
    </View>
  );
}

function Picture({ emoji }: Pick<EmojiImageProps, 'emoji'>) {
  if (!emoji) return <CircleProgress />;
  if (typeof emoji !== 'string') {
    return <AppImage url={emoji.imgUrl} alt={emoji.shortName} fit="contain" />;
  }
  return (
    <Image
      source={builtInEmojis[emoji]}
      accessibilityLabel={emoji}
      accessibilityIgnoresInvertColors
      contentFit="contain"
      style={styles.fill}
    />
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center' },
  fill: { width: '100%', height: '100%' },
});
