import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type MediaFrameShape, mediaFrameSize } from './mediaFrameSize';

interface AspectMediaFrameProps extends MediaFrameShape {
  /** Is told whether the frame is as wide as its space. */
  builder: (fillsWidth: boolean) => ReactNode;
  align?: 'flex-start' | 'center';
}

/** Holds a picture or video in its own shape, as large as its space allows. */
export function AspectMediaFrame({
  builder,
  align = 'flex-start',
  ...shape
}: AspectMediaFrameProps) {
  const [width, setWidth] = useState(0);
  const size = mediaFrameSize(shape, { width, height: Number.POSITIVE_INFINITY });
  return (
    <View
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={{ alignItems: align }}
    >
      {width > 0 && <View style={[styles.frame, size]}>{builder(size.width >= width)}</View>}
    </View>
  );
}

/** The small centered frame of videos and screenshots in lists. */
export const MediaFrame16x9 = ({ builder }: Pick<AspectMediaFrameProps, 'builder'>) => (
  <AspectMediaFrame aspectRatio={16 / 9} maxHeight={104} align="center" builder={builder} />
);

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
