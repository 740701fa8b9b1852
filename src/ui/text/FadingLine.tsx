import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FadeMask } from '@/ui/lists/FadeMask';
import { AppText } from './AppText';
import { type FadingLineProps, LINE_FADE } from './fadingLineProps';

/** One line that fades out at its end where it is too long. */
export function FadingLine({ text, style, ...look }: FadingLineProps) {
  const [room, setRoom] = useState(0);
  const [length, setLength] = useState(0);
  const line = (
    // Wider than any line, so that the text tells how long it is.
    <View style={styles.endless}>
      <AppText
        {...look}
        numberOfLines={1}
        onLayout={({ nativeEvent }) => setLength(nativeEvent.layout.width)}
        style={styles.line}
      >
        {text}
      </AppText>
    </View>
  );
  return (
    <View
      onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)}
      style={[style, styles.box]}
    >
      {length > room ? (
        <FadeMask before={false} after isVertical={false} length={LINE_FADE}>
          {line}
        </FadeMask>
      ) : (
        line
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { overflow: 'hidden' },
  endless: { width: 1000 },
  line: { alignSelf: 'flex-start' },
});
