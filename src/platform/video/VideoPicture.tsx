import { VideoView } from 'expo-video';
import { StyleSheet, View } from 'react-native';
import type { DeviceVideo } from './networkVideo';
import type { NetworkVideo } from './playback';

/**
 * The moving picture of a loaded video, as large as fits into the view around it. Fingers go to what
 * lies behind it: Android's player holds views that React Native takes for others of its own.
 */
export const VideoPicture = ({ video }: { video: NetworkVideo }) => (
  <View accessibilityIgnoresInvertColors style={styles.untouched}>
    <VideoView
      player={(video as DeviceVideo).player}
      nativeControls={false}
      contentFit="contain"
      // iPhones would look for text in each paused video, and offer to copy it.
      allowsVideoFrameAnalysis={false}
      // The other kind of surface ignores rounded corners and lags behind a page that moves.
      surfaceType="textureView"
      style={StyleSheet.absoluteFill}
    />
  </View>
);

const styles = StyleSheet.create({
  untouched: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
