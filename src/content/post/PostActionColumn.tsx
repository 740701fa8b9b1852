/*
 * Draws the upright toolbar on the right edge of a post and wires its buttons to likes, comments,
 * stickers, sharing and the sheet of further actions. Nothing is passed in as props: the column
 * and its two larger buttons take the post, the feed and the sticker state from the page scope, so
 * they have to be rendered inside a post page. Two facts about the post decide which buttons
 * exist, while the last one stays whatever they are. A press starts its work without waiting for
 * it. The counts and marks come back through the reactive reads, not through state kept here.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { cubicBezier } from 'react-native-reanimated';
import { showErrorGrowl } from '@/core/errors';
import { toggleLikeInFeed } from '@/services/posts/likes';
import { stickerSummary } from '@/services/stickers/stickerSummary';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { ToastLayer } from '@/ui/toast/ToastLayer';
import { ToastStack } from '@/ui/toast/ToastStack';
import { openComments } from '../comment/commentHooks';
import { useFeedRoom } from '../feed/feedRoom';
import { heartPink, throwHeart } from './heart';
import { openLikers } from './likers';
import { PostActionButton } from './PostActionButton';
import { placeSticker } from './postHooks';
import { usePostPage } from './postPageScope';
import { sharePost } from './sharePost';
import { showPostActionsSheet } from './showPostActionsSheet';

/**
 * Starts fast and settles slowly. It is made once here, so renders share one curve.
 */
const glide = cubicBezier(0.35, 0.91, 0.33, 0.97);

/** The buttons beside a post, one above the other. */
export function PostActionColumn() {
  const page = usePostPage();
  const { post, feed, stickers } = page;
  const { bottom } = useFeedRoom();
  // `isOpen` comes from the permission to comment, yet it decides about the like and sticker
  // buttons. The comments and share buttons go by the status instead. An active post that allows
  // no comments therefore still shows Comments, Share and More options, but neither Like nor the
  // stickers.
  const { isOpen, isActive, comments, canView } = useReactive(() => {
    const held = post.value;
    return {
      isOpen: held.allowsComments,
      isActive: held.status === 'active',
      comments: held.commentCount,
      canView: held.canViewComments,
    };
  });
  // While the sticker sheet is up the column only fades to 0.3. Its buttons stay mounted, so their
  // counts and positions are unchanged when it fades back in.
  const isPlacing = useRefValue(stickers.sheetShown);
  return (
    <Animated.View
      role="toolbar"
      aria-label="Post"
      pointerEvents="box-none"
      style={[
        styles.column,
        { bottom, opacity: isPlacing ? 0.3 : 1 },
        { transitionProperty: 'opacity', transitionDuration: 300 },
      ]}
    >
      {isOpen && <LikeButton />}
      {isActive && (
        <PostActionButton
          name="Comments"
          icon="comment-filled"
          count={comments}
          dimmed={!canView}
          onPress={() => void openComments(post, { below: page.zoomable })}
        />
      )}
      {isOpen && <StickerButton />}
      {isActive && (
        <PostActionButton name="Share" icon="arrow-forward" onPress={() => void sharePost(post)} />
      )}
      <PostActionButton
        name="More options"
        icon="ellipsis-v"
        size={20}
        onPress={() => void showPostActionsSheet(post, feed)}
      />
    </Animated.View>
  );
}

/** Puts a sticker on the post; held, it shows or hides those that are there. */
function StickerButton() {
  const { stickers, feed } = usePostPage();
  const { rootTarget } = stickers;
  // The total is worked out inside the reactive read, so that the button follows the summary and
  // not just the render it was made in.
  const count = useReactive(() => stickerSummary(rootTarget).total);
  const isShown = useRefValue(rootTarget.layerVisible);
  const place = async () => {
    // The hold on the feed is taken before the placing begins and given back through `finally`, so
    // a placing that fails releases it as well. Without that a failure would leave the feed held.
    const release = feed.hold();
    await placeSticker(stickers).finally(release);
  };
  return (
    <View style={styles.stickers}>
      <PostActionButton
        name="Place a sticker"
        icon="sticker-filled"
        count={count}
        onPress={() => void place()}
        onLongPress={() => rootTarget.showLayer({ reset: true })}
      />
      <ShownMark isShown={isShown} />
    </View>
  );
}

/** Looks in from the edge of the screen while the stickers are shown. */
const ShownMark = ({ isShown }: { isShown: boolean }) => (
  <Animated.View
    pointerEvents="none"
    style={[
      styles.mark,
      { transform: [{ translateX: isShown ? 0 : 4 }] },
      { transitionProperty: 'transform', transitionDuration: 300, transitionTimingFunction: glide },
    ]}
  />
);

function LikeButton() {
  const { post, feed } = usePostPage();
  // The initializer function makes one stack for the life of the button. A stack made anew in each
  // render would lose the hearts still in flight.
  const [hearts] = useState(() => new ToastStack());
  // `userLike` is a ref of its own inside the post, and null in it means not liked. Both levels
  // are read in here, so a change of either the post or the like redraws the button.
  const { isLiked, count } = useReactive(() => {
    const { userLike, likeCount } = post.value;
    return { isLiked: userLike.value !== null, count: likeCount };
  });
  const toggle = () => {
    // Only a new like throws a heart, taking one back does not. `isLiked` is from the last render,
    // before the toggle, and the heart doesn't wait for the request.
    if (!isLiked) throwHeart(hearts);
    toggleLikeInFeed(post, feed.context).catch((error) => showErrorGrowl(error));
  };
  return (
    <ToastLayer stack={hearts}>
      <PostActionButton
        name="Like"
        icon="heart-filled"
        active={isLiked}
        count={count}
        onPress={toggle}
        onLongPress={() => void openLikers({ post })}
      />
    </ToastLayer>
  );
}

/**
 * The mark is 12 wide and hangs 8 over the right edge, so 4 of it show. Moved by another 4 it is
 * just out of sight, which is why the hidden state uses that number: change one of the three and
 * the others must follow. The `stickers` box stretches across the column so that the mark is
 * measured from the screen's edge and not from the button's.
 */
const styles = StyleSheet.create({
  column: {
    position: 'absolute',
    right: 0,
    // As wide as what the post's information leaves free: long counts move no button.
    width: 70,
    alignItems: 'center',
  },
  stickers: { alignSelf: 'stretch', alignItems: 'center' },
  mark: {
    position: 'absolute',
    right: -8,
    top: 14,
    width: 12,
    height: 26,
    borderRadius: 6,
    backgroundColor: heartPink,
  },
});
