/*
 * Fills the bar below a feed according to the post in focus. The bar itself follows which post
 * that is, and the line inside follows the post's own fields, so an edit of the post changes the
 * line without a change of focus. The line is a comment field, a way into the editor for a draft,
 * or a short text on why there is nothing to write.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CommentInputBar } from '@/content/comment/CommentInputBar';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { PostAllowComments } from '@/models/post';
import { openPostEditorPage } from '@/pages/posts';
import type { FeedController } from '@/services/feeds/FeedController';
import { illustrations } from '@/ui/assets/illustrations';
import { usePageFoot } from '@/ui/growl/pageFoot';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

/**
 * The safe area comes on top: an inset of 34 makes the bar 82 high with 34 of padding, so the
 * content keeps its 48.
 */
const BOTTOM_BAR_HEIGHT = 48;

/** The bar under a feed on its own page: writes a comment on the post in focus, or edits it. */
export function FeedBottomBar({ feed }: { feed: FeedController }) {
  const { bottom } = useSafeAreaInsets();
  // Without a post in focus the bar loses its ground and its line but keeps its height, so the
  // layout around it does not jump.
  const post = useReactive(() => feed.activeItem.value?.post.value);
  const foot = usePageFoot();
  return (
    <View
      {...foot}
      style={[post && styles.bar, { height: BOTTOM_BAR_HEIGHT + bottom, paddingBottom: bottom }]}
    >
      {post && <PostLine post={post} />}
    </View>
  );
}

function PostLine({ post }: { post: Ref<EmberlitPost> }) {
  const { canComment, status, allowComments } = useReactive(() => {
    const { allowsComments, canComment, status, allowComments } = post.value;
    // Both flags have to be true: the post takes comments, and this user may write one.
    return { canComment: allowsComments && canComment, status, allowComments };
  });
  if (canComment) return <CommentInputBar resource={post} />;
  if (status === 'draft') {
    return <MascotLine text="Edit post" onPress={() => void openPostEditorPage({ post })} />;
  }
  return <MascotLine text={refusals[allowComments]} />;
}

/**
 * The enabled text shows when the setting is open to everybody but one of the flags still says no.
 * The Record type demands a text for each member of the enum.
 */
const refusals: Record<PostAllowComments, string> = {
  [PostAllowComments.disabled]: 'Comments are disabled',
  [PostAllowComments.friends]: 'Only friends can comment',
  [PostAllowComments.enabled]: 'Keep swiping!',
};

function MascotLine({ text, onPress }: { text: string; onPress?: () => void }) {
  const content = (
    <>
      <IllustrationImage illustration={illustrations.mascotRandomize} />
      <AppText italic>{text}</AppText>
    </>
  );
  if (!onPress) return <View style={styles.line}>{content}</View>;
  return (
    <Tappable aria-label={text} onPress={onPress} style={styles.line}>
      {content}
    </Tappable>
  );
}

const styles = StyleSheet.create({
  bar: { backgroundColor: '#000000' },
  line: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
  },
});
