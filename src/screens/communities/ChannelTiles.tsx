/*
 * Draws the row of tiles with which one moves between the frontpage and the channels of a
 * community. The selection lives in the OpenCommunity: a tap calls `page.select`, the changed
 * `selectedId` renders the row again, and an effect scrolls to the chosen tile. Frontpage and
 * ChannelTile only find out name and picture, and both leave the drawing to Tile. To screen
 * readers the row is a tab list and each tile a tab.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { Platform, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { ChannelPicture } from '@/content/community/ChannelPicture';
import type { Ref } from '@/core/ref';
import type { CommunityChannel, MediaItem } from '@/models';
import { FRONTPAGE, type OpenCommunity } from '@/services/communities/OpenCommunity';
import { AppIcon } from '@/ui/icons/AppIcon';
import { ScrollRow } from '@/ui/lists/ScrollRow';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { TightTexts } from '@/ui/text/textGrowth';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

/**
 * The width of a tile and of its picture. Together with GAP it is also the step by which the row
 * scrolls, so the styles below must use the same two constants.
 */
const TILE = 64;
const GAP = 16;
/** Android blends colors since version 10. */
const BLENDS = Platform.OS !== 'android' || Number(Platform.Version) >= 29;

/** The map of a community: its frontpage, then every channel. */
export function ChannelTiles({ page }: { page: OpenCommunity }) {
  const { channels, selected, name } = useReactive(() => ({
    channels: page.tiles,
    selected: page.selectedId.value,
    name: page.community.value.name,
  }));
  const scroller = useRef<ScrollViewInstance>(null);
  // Counts with the frontpage as 0, so the first channel is 1. When no channel matches, findIndex
  // gives -1 and this becomes 0, which is right for the frontpage and also covers an id that isn't
  // among the tiles.
  const place = channels.findIndex((channel) => channel.peek().id === selected) + 1;
  // Also runs after the first render, so a community opened at a distant channel scrolls there.
  // One step is 64 + 16 = 80: place 3 scrolls to 160, where tile 2 begins after the row's padding.
  // Place 0 would give -80 and is held at 0.
  useEffect(() => {
    // The one before it stays in view, so that one sees there is a way back.
    const x = Math.max((place - 1) * (TILE + GAP), 0);
    scroller.current?.scrollTo({ x, animated: true });
  }, [place]);
  return (
    <ScrollRow
      ref={scroller}
      role="tablist"
      aria-label={`Channels of ${name}`}
      contentContainerStyle={styles.row}
    >
      <Frontpage page={page} isSelected={selected === FRONTPAGE} />
      {channels.map((channel) => (
        <ChannelTile
          key={channel.peek().id}
          channel={channel}
          isSelected={channel.peek().id === selected}
          onPress={() => page.select(channel.peek().id)}
        />
      ))}
    </ScrollRow>
  );
}

function Frontpage({ page, isSelected }: { page: OpenCommunity; isSelected: boolean }) {
  // The frontpage has no picture of its own and borrows that of the featured preset channel. Both
  // refs are read by `value`, so a change of either one redraws the tile.
  const { background } = useReactive(() => page.community.value.featuredPresetChannel.value);
  return (
    <Tile
      label="Frontpage"
      background={background}
      isSelected={isSelected}
      onPress={() => page.select(FRONTPAGE)}
      sign={<AppIcon name="home" size={28} color="accent" />}
    />
  );
}

interface ChannelTileProps {
  channel: Ref<CommunityChannel>;
  isSelected: boolean;
  onPress: () => void;
}

/**
 * `isSelected` and `onPress` pass through untouched; only the channel is turned into a label and a
 * background.
 */
function ChannelTile({ channel, ...tile }: ChannelTileProps) {
  const { shownName, background } = useRefValue(channel);
  return <Tile {...tile} label={shownName} background={background} />;
}

interface TileProps extends Omit<ChannelTileProps, 'channel'> {
  label: string;
  background: Ref<MediaItem | null>;
  sign?: ReactNode;
}

/**
 * The layer over the picture marks the state: an accent frame when selected, otherwise a grey
 * veil. It is absolutely placed, so switching between them doesn't move anything.
 */
function Tile({ label, background, isSelected, onPress, sign }: TileProps) {
  const { accent } = usePalette();
  return (
    <Tappable
      role="tab"
      aria-label={label}
      aria-selected={isSelected}
      onPress={onPress}
      style={styles.tile}
    >
      <ChannelPicture name={label} size={TILE} {...{ background, sign }}>
        <View
          style={[
            StyleSheet.absoluteFill,
            isSelected ? [styles.frame, { borderColor: accent }] : styles.grey,
          ]}
        />
      </ChannelPicture>
      <TightTexts>
        <AppText
          size={11}
          weight={isSelected ? 700 : 400}
          color={isSelected ? 'foreground' : 'fgMuted'}
          align="center"
          numberOfLines={1}
          style={styles.label}
        >
          {label}
        </AppText>
      </TightTexts>
    </Tappable>
  );
}

/**
 * Grey has no saturation, so blending with it at 0.87 takes nearly all color from the picture but
 * keeps its light and dark. Where blending isn't available a plain veil is used, thinner at 0.4
 * because it covers the picture itself.
 */
const styles = StyleSheet.create({
  row: { gap: GAP, paddingHorizontal: space.md },
  tile: { width: TILE, height: 87, gap: space.xs, borderRadius: radius.md },
  grey: BLENDS
    ? { backgroundColor: 'rgba(128, 128, 128, 0.87)', mixBlendMode: 'saturation' }
    : { backgroundColor: 'rgba(128, 128, 128, 0.4)' },
  frame: { borderWidth: 2, borderRadius: radius.md },
  /** Names may use the gap between the tiles, though browsers keep a single line within its parent. */
  label: { marginHorizontal: -space.xs, maxWidth: TILE + 2 * space.xs },
});
