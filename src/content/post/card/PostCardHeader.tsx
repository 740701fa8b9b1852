/*
 * Draws the line of small marks on a post's card: optionally the author, then the time to
 * publication, a poll, a pin and the likes. A single reactive read turns the post into plain
 * values, from which the marks are collected in a list and drawn alike. While the post is being
 * processed, a progress view takes the place of the whole line.
 */
import { StyleSheet, View } from 'react-native';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Color } from '@/core/color';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import type { FeedController } from '@/services/feeds/FeedController';
import { formatCountCompact } from '@/ui/format/counts';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { FadingLine } from '@/ui/text/FadingLine';
import { TightTexts } from '@/ui/text/textGrowth';
import type { PaletteColor } from '@/ui/theme/palette';
import { space } from '@/ui/theme/spacing';
import { heartPink } from '../heart';
import { PostProcessingView } from '../PostProcessingView';
import { useTimeToPublish } from '../useTimeToPublish';

/**
 * The height of one line. The name's box is exactly this high and hides what overflows, so a name
 * that wraps to the second line is gone from view.
 */
const NAME_HEIGHT = 20;
/**
 * The least width at which a name is worth showing. With 50 free it grows to 50; with 30 free it
 * can't stay beside the empty first item and wraps out of sight. Without that item the name would
 * be first in its line and never wrap.
 */
const SHORTEST_NAME = 36;

interface PostCardHeaderProps {
  post: Ref<EmberlitPost>;
  feed: FeedController | null;
  showsUser: boolean;
  color: Color | PaletteColor;
}

/** The author of a post, and its marks: when it comes out, a poll, a pin, its likes. */
export function PostCardHeader({ post, feed, showsUser, color }: PostCardHeaderProps) {
  // The poll mark counts as the reader's own once any of its items is voted for. Without a feed
  // there is nothing to be pinned to, and a draft has null for its likes, which leaves out the
  // heart.
  const { author, username, isProcessing, scheduledFor, poll, isPinned, likes } = useReactive(
    () => {
      const held = post.value;
      return {
        author: held.displayUser,
        username: held.displayUser.value.username,
        isProcessing: held.isProcessing,
        scheduledFor: held.scheduledFor,
        poll: held.poll.value && {
          hasVoted: held.poll.value.items.value.some((item) => item.value.isVoted),
        },
        isPinned: feed !== null && held.isPinnedPostOf(feed),
        likes:
          held.status === 'draft'
            ? null
            : { count: held.likeCount, isOwn: held.userLike.value !== null },
      };
    },
  );
  // Comes after the hook above, which has to run on every render.
  if (isProcessing) {
    const text = (
      <AppText size={11} weight={700} align="center" color={color}>
        Processing...
      </AppText>
    );
    return <PostProcessingView post={post} text={text} />;
  }
  // The order of pushing is the order on screen. The boolean turns the icon pink for the reader's
  // own vote or like. Each icon may occur only once, as it also serves as the React key.
  const marks: [IconName, isOwn: boolean, text?: string][] = [];
  if (poll) marks.push(['pedestals-numbers', poll.hasVoted]);
  if (isPinned) marks.push(['thumbtack', false]);
  // Tests the object and not the count, so a post with 0 likes still gets its heart.
  if (likes) marks.push(['heart-filled', likes.isOwn, formatCountCompact(likes.count)]);
  return (
    <TightTexts>
      <View style={styles.row}>
        {showsUser && (
          <>
            <UserAvatar user={author} size={20} showMarks={false} />
            <View style={styles.names}>
              <View style={styles.whole} />
              <FadingLine
                text={`@${username}`}
                size={12}
                weight={700}
                color={color}
                style={styles.name}
              />
            </View>
          </>
        )}
        {scheduledFor && <ScheduleMark date={scheduledFor} color={color} />}
        {marks.map(([icon, isOwn, text]) => (
          <Mark
            key={icon}
            icon={icon}
            iconColor={isOwn ? heartPink : color}
            color={color}
            text={text}
          />
        ))}
      </View>
    </TightTexts>
  );
}

interface MarkProps {
  icon: IconName;
  color: Color | PaletteColor;
  iconColor?: Color | PaletteColor;
  text?: string;
}

/**
 * Icon and text share one color unless iconColor is given, so a pink heart keeps its count in the
 * color of the line.
 */
const Mark = ({ icon, color, iconColor = color, text }: MarkProps) => (
  <View style={styles.mark}>
    <AppIcon name={icon} size={12} color={iconColor} />
    {text !== undefined && (
      <AppText size={11} weight={700} color={color}>
        {text}
      </AppText>
    )}
  </View>
);

/**
 * Separate from the header so that the hook runs only for posts that have a date.
 */
function ScheduleMark({ date, color }: { date: Date; color: MarkProps['color'] }) {
  const left = useTimeToPublish(date);
  // An empty string means there is no time left to show, and the mark disappears with its clock.
  return left !== '' && <Mark icon="clock" color={color} text={left} />;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  // Where only a letter or two would fit, the name goes to a second line, which is out of view.
  names: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    height: NAME_HEIGHT,
    marginHorizontal: space.xs,
    overflow: 'hidden',
  },
  whole: { height: NAME_HEIGHT },
  name: { flexGrow: 1, flexBasis: SHORTEST_NAME, minWidth: SHORTEST_NAME },
  mark: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
