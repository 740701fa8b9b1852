import { VideoView } from 'expo-video';
import { StyleSheet } from 'react-native';
import type { DeviceVideo } from './networkVideo';
import type { NetworkVideo } from './playback';

/** The moving picture of a loaded video, as large as fits into the view around it. */
export const VideoPicture = ({ video }: { video: NetworkVideo }) => (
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
);
