/*
 * Draws a community in two forms: a full card with header, round picture, member count and join
 * button, and a bare tile with picture and name. Both open the community's page unless the caller
 * passes its own onPress. On the card, the join button stands below the tappable part and not
 * inside it, so pressing it doesn't open the page as well.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import { openCommunityPage } from '@/pages/communities';
import { AppImage } from '@/ui/image/AppImage';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { CommunityJoinButton } from './CommunityJoinButton';
import { CommunityThumbnail } from './CommunityThumbnail';
import { memberCount, memberCountCompact } from './memberCount';

export interface CommunityCardProps {
  community: Ref<Community>;
  /** In place of opening its page. */
  onPress?: (community: Ref<Community>) => void;
  /** False where one is only to be chosen. */
  hasButton?: boolean;
}

/**
 * A card for a community, a third of the page wide, with its number of members and a button to
 * join.
 */
export function CommunityCard({
  community,
  onPress = openFromGrid,
  hasButton = true,
}: CommunityCardProps) {
  const { surface, surfaceAlt } = usePalette();
  // The header leaves as a ref for the backdrop and as an address for the image. The ground is the
  // backdrop's fallback color: the average color of the thumbnail, or the alternate surface where
  // there is no such color. A single linked game is enough for the "Game Community" line.
  const { name, count, header, headerUrl, ground, isOfGame } = useReactive(() => {
    const { name, memberCount, header, thumbnail, games } = community.value;
    return {
      name,
      count: memberCount,
      header,
      headerUrl: header.value?.mediaserverUrl,
      ground: thumbnail.value?.avgImgColor ?? surfaceAlt,
      isOfGame: games.value.length > 0,
    };
  });
  return (
    <View style={[styles.card, { backgroundColor: surface }]}>
      <Tappable
        aria-label={`${name}, ${memberCount(count)}`}
        onPress={() => onPress(community)}
        style={[styles.about, !hasButton && styles.whole]}
      >
        <MediaItemBackdrop mediaItem={header} fallbackColor={ground} style={styles.header}>
          <AppImage url={headerUrl} fallback={null} />
        </MediaItemBackdrop>
        <View style={[styles.thumbnail, { backgroundColor: surface }]}>
          <CommunityThumbnail community={community} size={THUMBNAIL} />
        </View>
        <View style={styles.texts}>
          <AppText variant="titleSmall" size={13} align="center" numberOfLines={2}>
            {name}
          </AppText>
          <AppText variant="labelSmall" weight={400} color="fgMuted" numberOfLines={1}>
            {memberCountCompact(count)}
          </AppText>
          {isOfGame && (
            <AppText variant="labelSmall" size={10} color="link" numberOfLines={1}>
              Game Community
            </AppText>
          )}
        </View>
      </Tappable>
      {hasButton && <CommunityJoinButton community={community} confirmsJoin />}
    </View>
  );
}

interface CommunityTileProps extends CommunityCardProps {
  /**
   * The size of the picture, which also sets that of the name: 10 below a size of 64, and 12 from
   * there on.
   */
  size: number;
}

/** Only its picture and its name, for those that the user knows well. */
export function CommunityTile({ community, size, onPress = openFromGrid }: CommunityTileProps) {
  const name = useReactive(() => community.value.name);
  return (
    <Tappable aria-label={name} onPress={() => onPress(community)} style={styles.tile}>
      <CommunityThumbnail community={community} size={size} />
      <AppText
        variant="bodySmall"
        size={size < 64 ? 10 : 12}
        align="center"
        numberOfLines={2}
        style={styles.tileName}
      >
        {name}
      </AppText>
    </Tappable>
  );
}

/**
 * The default press of both the card and the tile. It can be defined below them because default
 * parameters are evaluated at rendering, when the module has long been loaded. The void drops the
 * promise, as onPress returns nothing.
 */
const openFromGrid = (community: Ref<Community>) =>
  void openCommunityPage('communityGrid', { community });

/**
 * Serves as the corner radius of the ring too: 48 is more than half of the ring's outer size of
 * 54, which makes it a circle.
 */
const THUMBNAIL = 48;
/**
 * Width of the rim in the card's color around the picture. The ring measures 48 + 2 * 3 = 54 and
 * is pulled up by 48 / 2 + 3 = 27, half of that, so the middle of the picture lies on the lower
 * edge of the header. Changing either constant keeps this so.
 */
const RING = 3;

/**
 * Without a button, the tappable part would end above the card's lower edge. The style named whole
 * cancels the card's bottom padding with a negative margin and pads twice as much inside, once for
 * that padding and once for the margin it overrides, so the texts stay where they would be.
 */
const styles = StyleSheet.create({
  card: {
    flex: 1,
    borderRadius: radius.md,
    overflow: 'hidden',
    paddingBottom: space.sm,
    alignItems: 'center',
  },
  about: { flex: 1, alignSelf: 'stretch', alignItems: 'center', marginBottom: space.sm },
  /** Down to the card's lower edge. */
  whole: { marginBottom: -space.sm, paddingBottom: 2 * space.sm },
  header: { alignSelf: 'stretch', aspectRatio: 2.2 },
  thumbnail: { marginTop: -(THUMBNAIL / 2 + RING), padding: RING, borderRadius: THUMBNAIL },
  texts: { alignItems: 'center', paddingHorizontal: space.xs },
  tile: { alignItems: 'center', gap: space.xs, borderRadius: radius.sm },
  tileName: { alignSelf: 'stretch' },
});
