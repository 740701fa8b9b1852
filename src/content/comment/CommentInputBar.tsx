/*
 * Draws a bar of fixed height that either invites the user to write or gives one line on why they
 * can't. The choice is worked out reactively from the resource and, in a thread, from the author
 * of the answered comment, so the bar switches when these change. A press hands the same store,
 * resource and parent to the composer, and the comment that results goes on to the caller.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import { type Comment, EmberlitPost, User } from '@/models';
import { PostAllowComments } from '@/models/post';
import { openCommentComposer } from '@/pages/posts';
import { AccountService } from '@/services/account/AccountService';
import {
  type CommentResource,
  type CommentStore,
  commentTypeOf,
} from '@/services/comments/CommentStore';
import { mayCommentOn } from '@/services/comments/commentRights';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { UserAvatar } from '../user/UserAvatar';

/**
 * Shared with the list, which keeps this much room free below its rows; the bar takes its own
 * height from here too, so both change together.
 */
export const INPUT_BAR_HEIGHT = 48;

interface CommentInputBarProps {
  resource: CommentResource;
  store?: CommentStore;
  /** In a thread, the comment that is answered. */
  parent?: Ref<Comment>;
  onWritten?: (comment: Ref<Comment>) => void;
}

/** The bar that opens the comment editor, or says why the user can't comment. */
export function CommentInputBar({ resource, store, parent, onWritten }: CommentInputBarProps) {
  // Null means that the user may write. In a thread, a blocked author of the answered comment is
  // enough to refuse, even where the resource itself allows comments.
  const refusal = useReactive(() => {
    const isAcrossBlock = parent && !parent.value.user.value.isUnblocked;
    return mayCommentOn(resource) && !isAcrossBlock ? null : refusalOf(resource);
  });
  if (refusal !== null) {
    return (
      <View style={[styles.bar, styles.refusal]}>
        <AppText size={13} color="fgMuted" numberOfLines={1}>
          {refusal}
        </AppText>
      </View>
    );
  }
  const prompt = parent ? 'Leave a reply' : `Leave a ${commentTypeOf(resource).singular}`;
  const write = async () => {
    // The composer may end without a comment, and then the caller isn't told anything.
    const written = await openCommentComposer({ store, resource, parent });
    if (written) onWritten?.(written);
  };
  return (
    <Tappable aria-label={prompt} onPress={() => void write()} style={styles.bar}>
      <View style={styles.avatar}>
        <UserAvatar user={AccountService.instance.userRef} size={32} />
      </View>
      <AppText italic color="fgMuted" numberOfLines={1} style={styles.prompt}>
        {prompt}
      </AppText>
    </Tappable>
  );
}

/**
 * Only words the refusal; whether there is one is decided before. A user's profile comes first,
 * then a post open to friends only, and all else gets the general sentence.
 */
function refusalOf(resource: CommentResource): string {
  const held = resource.value;
  if (held instanceof User) return "You're unable to shout at this user";
  if (held instanceof EmberlitPost && held.allowComments === PostAllowComments.friends) {
    return `Only friends of @${held.displayUser.value.username} can comment`;
  }
  return "You're unable to comment on this";
}

const styles = StyleSheet.create({
  bar: { height: INPUT_BAR_HEIGHT, flexDirection: 'row', alignItems: 'center' },
  refusal: { justifyContent: 'center', paddingHorizontal: space.md },
  // In line with the authors above it.
  avatar: { width: 72, alignItems: 'center' },
  prompt: { flex: 1, paddingRight: space.md },
});
