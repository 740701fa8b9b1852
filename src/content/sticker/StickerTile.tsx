/*
 * Draws a sticker in a square box and lays optional marks over its corners: a count, the face of
 * its creator and a sign for events. The tile reads the sticker reactively and picks out the few
 * values it needs, then hands them to small components for the marks. As a silhouette it turns the
 * picture into a faint black shape, by a filter on the web and by a tint elsewhere.
 */
import { Platform, StyleSheet, View, type ViewStyle } from 'react-native';
import { contrastingForeground } from '@/core/color';
import type { Ref } from '@/core/ref';
import type { StickerModel, User } from '@/models';
import { presentRef } from '@/models/store/asRefOf';
import { formatCountCompact } from '@/ui/format/counts';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { elevation4Shadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { UserAvatar } from '../user/UserAvatar';

/**
 * The default side of a tile; `BackpackStickerCell` uses it too, so that its mastery bar is as
 * wide as the sticker.
 */
export const STICKER_SIZE = 60;

interface StickerTileProps {
  sticker: Ref<StickerModel>;
  size?: number;
  /** How many the user has. */
  count?: number;
  /** Only its outline: the sticker itself is somewhere else. */
  isSilhouette?: boolean;
  /** Marks the stickers of creators with their face, and those of events. */
  showsOrigin?: boolean;
}

/**
 * Each mark depends on its own prop and not on `isSilhouette`. A count of 0 still gets a badge,
 * since only undefined leaves it out.
 */
export function StickerTile(props: StickerTileProps) {
  const { sticker, size = STICKER_SIZE, count, isSilhouette = false, showsOrigin } = props;
  // The owner is followed within the same reactive read. `creator` is null both when no owner is
  // present and when the owner isn't a creator, so one check is enough below.
  const { imgUrl, rarity, isEvent, creator } = useReactive(() => {
    const { imgUrl, rarity, isEvent, ownerUser } = sticker.value;
    const owner = presentRef(ownerUser);
    return { imgUrl, rarity, isEvent, creator: owner?.value.isCreator ? owner : null };
  });
  return (
    <View style={{ width: size, height: size }}>
      <View style={[styles.picture, isSilhouette && shadow.box]}>
        <AppImage url={imgUrl} fit="contain" style={isSilhouette && shadow.picture} />
      </View>
      {count !== undefined && <CountBadge count={count} rarity={rarity} />}
      {showsOrigin && creator && <CreatorMark creator={creator} />}
      {showsOrigin && isEvent && <EventMark />}
    </View>
  );
}

/**
 * Tints the number in the count badge. A rarity that isn't listed here, such as 0, falls back to
 * white.
 */
const rarityColors: Partial<Record<number, string>> = { 1: '#1bb804', 2: '#18a5f2', 3: '#ffbc56' };

const CountBadge = ({ count, rarity }: { count: number; rarity: number }) => (
  <View style={styles.count}>
    <AppText size={11} weight={700} color={rarityColors[rarity] ?? '#ffffff'}>
      {formatCountCompact(count)}
    </AppText>
  </View>
);

/**
 * The border has the colour of the page background, which sets the face apart from the picture
 * beneath. The avatar goes without its own marks and frame, as there is no room for them at 16.
 */
function CreatorMark({ creator }: { creator: Ref<User> }) {
  const { background } = usePalette();
  return (
    <View style={[styles.creator, { borderColor: background, backgroundColor: background }]}>
      <UserAvatar user={creator} size={16} showMarks={false} showFrame={false} />
    </View>
  );
}

/**
 * The accent comes from the palette, so the icon colour is worked out from it and not fixed.
 */
function EventMark() {
  const { accent } = usePalette();
  return (
    <View style={[styles.event, { backgroundColor: accent }]}>
      <AppIcon name="calendar-check" size={10} color={contrastingForeground(accent)} />
    </View>
  );
}

/** iOS would darken all of the box, and not only the picture in it. */
const shadow: { box: ViewStyle; picture?: ViewStyle } = Platform.select({
  web: { box: { filter: 'brightness(0)', opacity: 0.35 } },
  default: { box: { opacity: 0.35 }, picture: { tintColor: '#000000' } as ViewStyle },
});

/**
 * Count, event and creator each have a corner of their own, so all three can show at once. They
 * take no touches, which leaves a press to whatever wraps the tile. The creator mark is 16 plus
 * twice 1.5, or 19 wide, so a radius of 10 makes it round.
 */
const styles = StyleSheet.create({
  picture: { flex: 1 },
  count: {
    position: 'absolute',
    left: 0,
    top: 0,
    minWidth: 18,
    alignItems: 'center',
    paddingHorizontal: 4,
    borderRadius: radius.sm,
    backgroundColor: '#000000dd',
    pointerEvents: 'none',
  },
  creator: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    borderWidth: 1.5,
    borderRadius: 10,
    pointerEvents: 'none',
  },
  event: {
    position: 'absolute',
    right: 0,
    top: 0,
    padding: space.xs,
    borderRadius: 9,
    boxShadow: elevation4Shadows,
    transform: [{ rotate: '-6.2deg' }],
    pointerEvents: 'none',
  },
});
