/*
 * Draws the tile that stands for a post: a card with a picture or background, whatever the caller
 * lays over it, and the first words below where there is a picture. One reactive read of the post
 * and its author supplies the card's color, label and flags. A blocked author's card shows a cover
 * instead of picture and children, and the words below are left out as well.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { BackgroundImage } from '@/content/background/BackgroundImage';
import type { Ref } from '@/core/ref';
import type { EmberlitPost, MediaItem } from '@/models';
import { postInOneLine } from '@/models/postPreview';
import type { FeedController } from '@/services/feeds/FeedController';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { AppThemeBuilder, usePalette } from '@/ui/theme/AppThemeScope';
import { faintSolidColor } from '@/ui/theme/palette';
import { cardShadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { showPostActionsSheet } from '../showPostActionsSheet';
import { LeadTextBelow } from './LeadText';

/**
 * The caller picks the picture and passes it in, so that it can fit its children to the same
 * choice.
 */
interface PostCardProps {
  post: Ref<EmberlitPost>;
  /**
   * Only handed on to the actions sheet that a long press opens.
   */
  feed: FeedController | null;
  /**
   * Null for a post without a picture. The card then shows the post's background, or just its
   * fill, and no words below.
   */
  picture: Ref<MediaItem> | null;
  /** Of the words below a picture; without it there are none. */
  leadTextSize?: number;
  /** The name of a tap's action, where that isn't to open the post. */
  label?: string;
  onPress?: () => void;
  /** Lies over the picture. */
  children: ReactNode;
}

/** The frame of a post's tile. For a blocked author it says only that. */
export function PostCard({ post, feed, picture, leadTextSize, children, ...tap }: PostCardProps) {
  // Anything not named in the parameters lands in tap, which is the label and onPress. Without a
  // label the post in one line names the tile.
  const palette = usePalette();
  // The fill is the picture's average color, or a faint theme color if there is no picture or no
  // such color. It shows until something is drawn over it. A film needs both a picture and a
  // manifest on the post's first video; later videos don't count.
  const { isBlocked, label, fill, isFilm, hasText } = useReactive(() => {
    const held = post.value;
    const author = held.displayUser.value;
    return {
      isBlocked: author.isBlocked,
      label: postInOneLine(held),
      fill: picture?.value.avgImgColor ?? faintSolidColor(palette),
      isFilm: picture !== null && Boolean(held.videos.value[0]?.value.manifestMedia),
      hasText: held.leadContent !== '',
    };
  });
  return (
    <Tappable
      aria-label={tap.label ?? label}
      onPress={tap.onPress}
      onLongPress={() => void showPostActionsSheet(post, feed)}
      style={styles.tile}
    >
      <View style={[styles.card, { backgroundColor: fill }]}>
        {isBlocked ? (
          <BlockedCover />
        ) : (
          <>
            <Picture post={post} picture={picture} isFilm={isFilm} />
            {children}
          </>
        )}
      </View>
      {leadTextSize && picture && !isBlocked && hasText && (
        <LeadTextBelow post={post} size={leadTextSize} />
      )}
    </Tappable>
  );
}

interface PictureProps extends Pick<PostCardProps, 'post' | 'picture'> {
  isFilm: boolean;
}

/** The picture behind the text, darkened where the text stands. */
function Picture({ post, picture, isFilm }: PictureProps) {
  // The picture goes before the background. With neither, this gives null and the layer is left
  // out along with its shade, so the text stands directly on the fill.
  const drawn = useReactive(() => {
    if (picture) return <AppImage url={picture.value.pictureUrl} />;
    const background = post.value.background.value;
    return background && <BackgroundImage background={background} />;
  });
  if (!drawn) return null;
  return (
    <View style={styles.layer}>
      {drawn}
      <View style={[styles.layer, isFilm ? styles.shadedTwice : styles.shaded]} />
      {isFilm && <AppIcon name="play" size={12} color="#ffffff" style={styles.play} />}
    </View>
  );
}

/**
 * Fixed to the dark theme because the cover lies on a dark layer, whatever theme the reader has.
 */
const BlockedCover = () => (
  <AppThemeBuilder brightness="dark">
    <View style={styles.blocked}>
      <AppText size={13} weight={700} color="notice" align="center">
        Blocked User
      </AppText>
    </View>
  </AppThemeBuilder>
);

const BOTTOM_SHADE = 'linear-gradient(transparent, rgba(0,0,0,0.45))';
/**
 * Used only for a film, whose small play icon stands in the top corner. On a card 200 high it
 * fades from 0.45 black at the upper edge to nothing at 66.
 */
const TOP_SHADE = 'linear-gradient(rgba(0,0,0,0.45), transparent 33%)';

const styles = StyleSheet.create({
  tile: { borderRadius: radius.md },
  card: {
    aspectRatio: 0.625,
    borderRadius: radius.md,
    overflow: 'hidden',
    boxShadow: cardShadows,
  },
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  shaded: { backgroundImage: BOTTOM_SHADE } as object,
  shadedTwice: { backgroundImage: `${TOP_SHADE}, ${BOTTOM_SHADE}` } as object,
  play: { position: 'absolute', top: space.sm, right: space.sm },
  blocked: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    padding: space.sm,
    backgroundColor: 'rgba(0, 0, 0, 0.54)',
  },
});
