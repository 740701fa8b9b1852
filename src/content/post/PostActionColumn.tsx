import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { showErrorGrowl } from '@/core/errors';
import { toggleLikeInFeed } from '@/services/posts/likes';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { ToastLayer } from '@/ui/toast/ToastLayer';
import { ToastStack } from '@/ui/toast/ToastStack';
import { openComments } from '../comment/commentHooks';
import { useFeedRoom } from '../feed/feedRoom';
import { throwHeart } from './heart';
import { openLikers } from './likers';
import { PostActionButton } from './PostActionButton';
import { placeSticker } from './postHooks';
import { usePostPage } from './postPageScope';
import { sharePost } from './sharePost';
import { showPostActionsSheet } from './showPostActionsSheet';

/** What one can do with a post, one button above the other. */
export function PostActionColumn() {
  const { post, feed } = usePostPage();
  const { bottom } = useFeedRoom();
  const { isOpen, isActive, comments, canView, stickers } = useReactive(() => {
    const held = post.value;
    return {
      isOpen: held.allowsComments,
      isActive: held.status === 'active',
      comments: held.commentCount,
      canView: held.canViewComments,
      stickers: held.stickerCounts.value.reduce((sum, { value }) => sum + value.count, 0),
    };
  });
  return (
    <View role="toolbar" aria-label="Post" style={[styles.column, { bottom }]}>
      {isOpen && <LikeButton />}
      {isActive && (
        <PostActionButton
          name="Comments"
          icon="comment-filled"
          count={comments}
          dimmed={!canView}
          onPress={() => void openComments(post)}
        />
      )}
      {isOpen && (
        <PostActionButton
          name="Place a sticker"
          icon="sticker-filled"
          count={stickers}
          onPress={() => void placeSticker(post)}
        />
      )}
      {isActive && (
        <PostActionButton name="Share" icon="arrow-forward" onPress={() => void sharePost(post)} />
      )}
      <PostActionButton
        name="More options"
        icon="ellipsis-v"
        size={20}
        onPress={() => void showPostActionsSheet(post, feed)}
      />
    </View>
  );
}

function LikeButton() {
  const { post, feed } = usePostPage();
  const [hearts] = useState(() => new ToastStack());
  const { isLiked, count } = useReactive(() => {
    const { userLike, likeCount } = post.value;
    return { isLiked: userLike.value !== null, count: likeCount };
  });
  const toggle = () => {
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

const styles = StyleSheet.create({
  column: {
    position: 'absolute',
    right: 0,
    // As wide as what the post's information leaves free: long counts move no button.
    width: 70,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
});
