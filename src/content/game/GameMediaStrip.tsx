/*
 * Lays out a game's media in one row of fixed height and picks a component for each entry by its
 * class. The strip maps every entry to a `GameMediaItem` inside an error boundary of its own, so
 * one that fails to render leaves its neighbours standing. Keys join the kind and the id, which
 * keeps a picture and a video with the same id apart. The position in the list is handed down and
 * serves as a spoken name where the entry has no text.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import { type GameMedia, GameScreenshot, GameVideo } from '@/models/gameMedia';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { openExternalLink } from '@/ui/links/openExternalLink';
import { ScrollRow } from '@/ui/lists/ScrollRow';
import { ZoomableView } from '@/ui/media/ZoomableView';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

const HEIGHT = 120;
/**
 * 120 - 2 * 6 = 108, which leaves 6 above and 6 below an item centred in the strip.
 */
const ITEM = HEIGHT - 2 * 6;

/** The pictures and videos of a game side by side. Pictures open here, videos where they live. */
export function GameMediaStrip({ media }: { media: readonly GameMedia[] }) {
  const { surface } = usePalette();
  return (
    <ScrollRow
      style={[styles.strip, { backgroundColor: surface }]}
      contentContainerStyle={styles.items}
    >
      {media.map((entry, i) => (
        <ErrorBoundary
          key={`${entry.peek() instanceof GameVideo} ${entry.peek().id}`}
          name="media of a game"
        >
          <GameMediaItem entry={entry} number={i + 1} />
        </ErrorBoundary>
      ))}
    </ScrollRow>
  );
}

function GameMediaItem({ entry, number }: { entry: GameMedia; number: number }) {
  // Subscribes this one item to its entry, where the strip above only peeks at it for the key.
  const held = useRefValue<GameScreenshot | GameVideo>(entry as Ref<GameScreenshot | GameVideo>);
  if (held instanceof GameScreenshot) return <Screenshot shot={held} number={number} />;
  // For anything that is neither class this gives `false`, which React renders as nothing.
  return held instanceof GameVideo && <Video video={held} number={number} />;
}

function Screenshot({ shot, number }: { shot: GameScreenshot; number: number }) {
  // The height is fixed, so the ratio decides the width: 1.5 makes a picture 108 * 1.5 = 162 wide.
  const { mediaserverUrl, cropAspectRatio } = useRefValue(shot.mediaItem);
  return (
    <ZoomableView
      media={{ picture: shot.mediaItem }}
      aria-label={shot.caption || `Picture ${number}`}
      style={{ height: ITEM, aspectRatio: cropAspectRatio }}
    >
      <MediaItemBackdrop mediaItem={shot.mediaItem} radius="md" style={styles.fill}>
        <AppImage url={mediaserverUrl} fit="contain" />
      </MediaItemBackdrop>
    </ZoomableView>
  );
}

/** The site tells the id of a video, or its whole address. */
const addressOf = ({ url }: GameVideo) =>
  /^https?:/i.test(url) ? url : `https://www.youtube.com/watch?v=${encodeURIComponent(url)}`;

/**
 * An empty description falls back to the number, as in "Watch video 2", where pictures before it
 * are counted too. The play sign lies over the thumbnail and takes no touches, so a press on it
 * still reaches the `Tappable`.
 */
const Video = ({ video, number }: { video: GameVideo; number: number }) => (
  <Tappable
    role="link"
    aria-label={`Watch ${video.description || `video ${number}`}`}
    onPress={() => void openExternalLink(addressOf(video))}
    style={styles.video}
  >
    <AppImage url={video.imgThumbnail} />
    <View style={styles.middle}>
      <View style={styles.play}>
        <AppIcon name="play" size={24} color="#ffffff" />
      </View>
    </View>
  </Tappable>
);

const styles = StyleSheet.create({
  strip: { height: HEIGHT, flexGrow: 0, flexShrink: 0 },
  items: { alignItems: 'center', gap: space.md, paddingHorizontal: space.md },
  fill: { flex: 1 },
  video: {
    height: ITEM,
    aspectRatio: 16 / 9,
    borderRadius: radius.md,
    overflow: 'hidden',
    backgroundColor: '#000000',
  },
  middle: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  play: { padding: space.lg, borderRadius: 28, backgroundColor: 'rgba(0, 0, 0, 0.6)' },
});
