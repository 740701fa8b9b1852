/*
 * Lays out the lower left part of a post from top to bottom: status, lead text, buttons for a poll
 * or article, stickers, places and author. Besides drawing, it measures itself, and writes the
 * heights into the page scope for the placing of pictures. The parts read the post reactively by
 * themselves and draw nothing where they have nothing to say. When room is short the lead text is
 * the part that gives way.
 */
import { StyleSheet, View } from 'react-native';
import type { Color } from '@/core/color';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { AppIcon } from '@/ui/icons/AppIcon';
import { EdgeFade } from '@/ui/lists/EdgeFade';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppTag, type AppTagProps } from '@/ui/tag/AppTag';
import { AppText } from '@/ui/text/AppText';
import { chipGround, chipGroundOnDark, onPicture } from '@/ui/text/onPicture';
import { radius, space } from '@/ui/theme/spacing';
import { RelativeTimeText } from '@/ui/time/RelativeTimeText';
import { Tappable } from '@/ui/touch/Tappable';
import { useFeedRoom } from '../feed/feedRoom';
import { StickerTargetArea } from '../sticker/placing/StickerTargetArea';
import { StickersRow } from '../sticker/StickersRow';
import { ContentViewer } from '../viewer/ContentViewer';
import { TOP_BAR } from './framePlace';
import { openArticle, openPoll } from './openPostDetails';
import { PostAuthorFollowRow } from './PostAuthorFollowRow';
import { PostTargetChips } from './PostTargetChips';
import { usePostPage } from './postPageScope';
import { useTimeToPublish } from './useTimeToPublish';

/**
 * The lower part of a post: status, stickers, places and author, and the text where that isn't the
 * page.
 */
export function PostInformation({ showsText }: { showsText: boolean }) {
  // `infoHeight` and `stickersHeight` are written here on layout. `PlacedPicture` keeps its
  // picture invisible while `infoHeight` is null, and subtracts the stickers' height from it. That
  // works because the stickers lie inside the measured column, so the column's height already
  // contains theirs.
  const { post, infoHeight, stickersHeight, stickers } = usePostPage();
  const { height, top, bottom } = useFeedRoom();
  // Without the text the chips stand on the ground for dark surroundings.
  const ground = showsText ? chipGround : chipGroundOnDark;
  // The limit keeps the column below the top bar, however much it holds. The column's bottom
  // padding is part of its measured height.
  return (
    <View style={[styles.space, { maxHeight: height - top - TOP_BAR }]}>
      <View
        onLayout={({ nativeEvent }) => infoHeight.set(nativeEvent.layout.height)}
        style={[styles.column, { paddingBottom: bottom }]}
      >
        <StatusChips color={ground} />
        {showsText && (
          <>
            <LeadText post={post} />
            <DetailButtons post={post} />
          </>
        )}
        <View onLayout={({ nativeEvent }) => stickersHeight.set(nativeEvent.layout.height)}>
          <StickersRow target={stickers.rootTarget} style={styles.stickers} />
        </View>
        <PostTargetChips post={post} color={ground} />
        <PostAuthorFollowRow post={post} />
      </View>
    </View>
  );
}

/**
 * Being pinned is independent of the rest. A date of publishing comes before the draft tag, so a
 * scheduled draft shows only its schedule.
 */
function StatusChips({ color }: { color: Color }) {
  const { post, feed } = usePostPage();
  // Pinned is asked for the feed that is on screen, so the same post may carry the tag in one feed
  // and not in another.
  const { isPinned, scheduledFor, status, publishedOn } = useReactive(() => {
    const { scheduledFor, status, publishedOn } = post.value;
    return { isPinned: post.value.isPinnedPostOf(feed), scheduledFor, status, publishedOn };
  });
  const look = { foregroundColor: '#ffffff', backgroundColor: color };
  return (
    <View style={styles.chips}>
      {isPinned && <AppTag text="Pinned" icon="thumbtack" {...look} />}
      {scheduledFor ? (
        <ScheduleTag date={scheduledFor} {...look} />
      ) : (
        status === 'draft' && <AppTag text="Draft" icon="edit" {...look} />
      )}
      {status === 'active' && publishedOn && (
        <RelativeTimeText
          date={publishedOn}
          shorthand
          variant="labelSmall"
          color="rgba(255, 255, 255, 0.7)"
          style={[onPicture.shadow, styles.time]}
        />
      )}
    </View>
  );
}

/**
 * A component of its own, because its hook needs a date and hooks can't be called conditionally.
 */
function ScheduleTag({ date, ...look }: { date: Date } & Omit<AppTagProps, 'text'>) {
  const left = useTimeToPublish(date);
  // An empty text means no tag at all. The draft tag doesn't step in for it, since the choice
  // between the two was made by the date.
  return left !== '' && <AppTag text={`Scheduled for ${left}`} icon="clock" {...look} />;
}

/**
 * Made once, so that the viewer gets the same object in each render.
 */
const leadStyle = {
  baseTextStyle: { size: 14, weight: 700, ...onPicture },
  linkStyle: { weight: 700 },
  mentionStyle: { weight: 700 },
} as const;

function LeadText({ post }: { post: Ref<EmberlitPost> }) {
  const { height } = useFeedRoom();
  const { stickers } = usePostPage();
  const text = useReactive(() => post.value.leadContent);
  // Covers a missing text as well as an empty one. It comes after the hooks, which have to run in
  // every render.
  if (!text) return null;
  // The text gets at most 0.4 of the room: 320 in a height of 800. The area around it makes the
  // text part of the post's sticker target.
  return (
    // A long text scrolls, so that something of the picture stays.
    <StickerTargetArea target={stickers.rootTarget} style={styles.lead}>
      <EdgeFade length={36} style={{ maxHeight: height * 0.4 }}>
        <ContentViewer content={text} style={leadStyle} />
      </EdgeFade>
    </StickerTargetArea>
  );
}

function DetailButtons({ post }: { post: Ref<EmberlitPost> }) {
  const { hasPoll, hasArticle } = useReactive(() => {
    const { hasPoll, hasArticle } = post.value;
    return { hasPoll, hasArticle };
  });
  // An empty row would still take up its bottom padding.
  if (!hasPoll && !hasArticle) return null;
  return (
    <View style={styles.buttons}>
      {hasPoll && <DetailPill label="View Poll" onPress={() => void openPoll(post, 'View Poll')} />}
      {hasArticle && (
        <DetailPill label="Read Article" onPress={() => void openArticle(post, 'View Article')} />
      )}
    </View>
  );
}

/**
 * The pill is 32 high; `hitSlop` widens the area that reacts to a finger without changing the
 * layout.
 */
const DetailPill = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Tappable
    aria-label={label}
    onPress={onPress}
    hitSlop={space.sm}
    pressColor="rgba(255, 255, 255, 0.2)"
    style={styles.pill}
  >
    <AppText variant="labelLarge" color="#ffffff">
      {label}
    </AppText>
    <AppIcon name="chevron-right" size={12} color="#ffffff" />
  </Tappable>
);

/**
 * The 70 left free on the right is the width of the action column, so the two have to change
 * together. `box-none` lets touches between the parts reach the post below, and `none` does so for
 * the chips themselves. `column` has to be shrinkable too, or the limit on `space` would never
 * reach the lead text.
 */
const styles = StyleSheet.create({
  stickers: { marginBottom: space.sm },
  space: {
    position: 'absolute',
    left: 0,
    right: 70,
    bottom: 0,
    paddingTop: 50,
    pointerEvents: 'box-none',
  },
  column: { flexShrink: 1, pointerEvents: 'box-none' },
  chips: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: space.xs,
    rowGap: space.xxs,
    paddingLeft: space.md,
    paddingBottom: 3,
    pointerEvents: 'none',
  },
  time: { paddingVertical: space.xxs },
  // In a low window its text gives way, not who has written it.
  lead: { flexShrink: 1, marginLeft: space.md, marginBottom: space.sm },
  buttons: {
    flexDirection: 'row',
    gap: space.sm,
    paddingLeft: space.md,
    paddingBottom: space.sm,
    pointerEvents: 'box-none',
  },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    height: 32,
    paddingHorizontal: space.md,
    borderRadius: radius.pill,
    backgroundColor: chipGround,
  },
});
