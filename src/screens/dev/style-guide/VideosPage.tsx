/*
 * Shows the video player in four situations: a stream shared by two views, one that starts by
 * itself, a plain file and an address that is meant to fail. The first two go through a small
 * component that owns one controller, drives it with buttons and hands it to one or two players.
 * The other two give the player a url and leave it to manage without a controller from here.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { siteBaseUrl } from '@/platform/addresses';
import { AppButton } from '@/ui/button/AppButton';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { radius } from '@/ui/theme/spacing';
import { AppVideoController } from '@/ui/video/AppVideoController';
import { AppVideoPlayer } from '@/ui/video/AppVideoPlayer';
import { GuideRow, GuideSection } from './GuideSection';

const videos = `${siteBaseUrl}/media/films`;
const aspectRatio = 9 / 16;

export const VideosPage = () => (
  <>
    <GuideSection title="Stream" note="Two views of one video; the second one takes it over.">
      <SharedVideo url={`${videos}/lamp-at-night.m3u8`} poster={`${videos}/lamp-at-night.webp`} />
    </GuideSection>
    <GuideSection title="By itself" note="With sound, which browsers refuse until somebody taps.">
      <SharedVideo
        startsAlone
        url={`${videos}/firefly-grove.m3u8`}
        poster={`${videos}/firefly-grove.webp`}
      />
    </GuideSection>
    <GuideSection title="File">
      <AppVideoPlayer
        aspectRatio={16 / 9}
        url={`${videos}/hay-drift.mp4`}
        muted
        forceAutoplay
        style={styles.wide}
      />
    </GuideSection>
    <GuideSection title="Broken">
      <AppVideoPlayer
        aspectRatio={aspectRatio}
        url={`${videos}/nowhere.m3u8`}
        poster={`${videos}/deep-dive.webp`}
        forceAutoplay
        style={styles.video}
      />
    </GuideSection>
  </>
);

interface SharedVideoProps {
  url: string;
  poster: string;
  startsAlone?: boolean;
}

/**
 * Keeps one controller for the buttons, the clock and the players, so that whichever view is on
 * screen, the same playback is being steered.
 */
function SharedVideo({ url, poster, startsAlone = false }: SharedVideoProps) {
  // The initializer runs on the first render only, so rerenders keep the same controller. A
  // changed url or poster would not reach it; the component has to be mounted anew for that.
  const [controller] = useState(() => new AppVideoController(url, aspectRatio, { poster }));
  // Flips between 1 and 2, since 3 - 1 is 2 and 3 - 2 is 1. The first player keeps its key through
  // the flip and stays mounted while the second comes and goes.
  const [copies, setCopies] = useState(1);
  // The listener is added before playback is asked for and is held until unmounting, or until a
  // dependency changes. The cleanup has to dispose it, or the controller would keep a listener for
  // a component that is gone.
  useEffect(() => {
    const listener = controller.addListener();
    if (startsAlone) void controller.play();
    return () => listener.dispose();
  }, [controller, startsAlone]);
  // Position and duration are divided by 1000 to show seconds with one decimal: 12,340 of 30,000
  // reads as 12.3 / 30.0 s.
  const { isPlaying, time } = useReactive(() => ({
    isPlaying: controller.isPlaying.value,
    time: `${(controller.position.value / 1000).toFixed(1)} / ${(controller.duration.value / 1000).toFixed(1)} s`,
  }));
  return (
    <>
      <GuideRow>
        <AppButton
          label={isPlaying ? 'Pause' : 'Play'}
          variant="solid"
          onPress={() => (isPlaying ? controller.pause() : void controller.play())}
        />
        <AppButton label="Skip" variant="outline" onPress={() => void controller.skipForward()} />
        <AppButton
          label="Take over"
          variant="outline"
          onPress={() => setCopies((count) => 3 - count)}
        />
        <AppText>{time}</AppText>
      </GuideRow>
      <View style={styles.row}>
        {[1, 2].slice(0, copies).map((copy) => (
          <AppVideoPlayer
            key={copy}
            aspectRatio={aspectRatio}
            controller={controller}
            style={styles.video}
          />
        ))}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12 },
  video: { width: 160, borderRadius: radius.md },
  wide: { borderRadius: radius.md },
});
