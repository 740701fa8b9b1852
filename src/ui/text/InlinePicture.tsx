import { Image } from 'expo-image';
import { Pressable, View } from 'react-native';
import { usePartPress } from '@/ui/touch/touchAround';
import { type InlinePictureProps, MIDDLE_OF_LINE } from './spanProps';
import { useTextScale } from './textGrowth';

/** A small picture among the letters of a text, in the middle of their line and never raising it. */
export function InlinePicture(props: InlinePictureProps) {
  const { source, alt, isRound = false, spaceBefore = 0 } = props;
  const onPress = usePartPress(props.onPress);
  // Letters grow with the size that the user has chosen for all apps.
  const scale = useTextScale();
  const size = props.size * scale;
  const fontSize = props.fontSize * scale;
  const picture = (
    <Image
      source={source}
      accessibilityLabel={onPress ? undefined : alt}
      accessibilityIgnoresInvertColors
      contentFit="contain"
      style={{ width: size, height: size, borderRadius: isRound ? size / 2 : 0 }}
    />
  );
  // Left alone it would stand on the line that the letters stand on.
  const lowered = { transform: [{ translateY: size / 2 - MIDDLE_OF_LINE * fontSize }] };
  return (
    <View style={[{ width: size + spaceBefore, height: size, paddingLeft: spaceBefore }, lowered]}>
      {onPress ? (
        <Pressable role="button" aria-label={alt} hitSlop={8} onPress={onPress}>
          {picture}
        </Pressable>
      ) : (
        picture
      )}
    </View>
  );
}
