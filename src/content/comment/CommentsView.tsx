/*
 * Lays out the header, the tabs for the order, the list and the foot for one store. The store
 * holds the order, the count and the pages, and the view attaches to it for as long as it is
 * mounted. A tab asks the store to sort, and the new order then comes back reactively and remounts
 * the list. Each row takes its replies from the store's thread for that comment, and opening a row
 * shows that thread beside the page or in a sheet.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { EmberlitPost } from '@/models';
import { PostAllowComments } from '@/models/post';
import {
  type CommentSort,
  type CommentStore,
  commentSorts,
  commentTypeOf,
} from '@/services/comments/CommentStore';
import { mayCommentOn } from '@/services/comments/commentRights';
import { AppButton } from '@/ui/button/AppButton';
import { capitalize } from '@/ui/format/texts';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { TabBar } from '@/ui/tabs/TabBar';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { CommentItem, type CommentItemProps } from './CommentItem';
import { CommentListView } from './CommentListView';
import { CommentsFoot } from './CommentsFoot';
import { CommentsHeader } from './CommentsHeader';
import { openCommentThread } from './openCommentThread';

/**
 * Built once from the store's own orders, so a new order there gets a tab without a change here.
 */
const sortTabs = commentSorts.map((key) => ({ key, label: capitalize(key) }));

/** All comments of a post, a game or a user; on a page, in a sheet or in a pane. */
export function CommentsView({ store }: { store: CommentStore }) {
  const { resource, list } = store;
  // The selected tab follows the store and not the press. Choosing the current order again is
  // ignored below, so it doesn't sort anew.
  const { sort, count } = useReactive(() => ({
    sort: store.sort.value,
    count: store.count.value,
  }));
  // What attachView returns is the effect's cleanup, so the view detaches on unmount, and also
  // before it attaches to another store.
  useEffect(() => store.attachView(), [store]);
  return (
    <View style={styles.fill}>
      <CommentsHeader resource={resource} count={count} />
      <TabBar
        name="Order"
        tabs={sortTabs}
        selected={sort}
        onSelect={(key) => key !== sort && void store.sortBy(key as CommentSort)}
      />
      <CommentListView
        // Another order begins at its top.
        key={sort}
        list={list}
        renderRow={(comment) => <CommentRow store={store} comment={comment} />}
        empty={<NobodyWrote store={store} />}
      >
        <Notices store={store} />
      </CommentListView>
      <CommentsFoot resource={resource} store={store} />
    </View>
  );
}

/**
 * Both a press on the row and the replies button open the thread at this comment. After an answer
 * the thread opens at the new reply instead, whose parentId leads back to the right root.
 */
function CommentRow({ store, comment }: Pick<CommentItemProps, 'store' | 'comment'>) {
  const { faint } = usePalette();
  // Hands the comment over along with its id, so the thread gets its root from the row.
  const { replies } = store.threadOf(comment.peek().id, comment);
  // Counts the replies that the thread holds now, so the button appears or changes when one is
  // added or removed there.
  const replyCount = useReactive(() => replies.items.value.length);
  const open = () => void openCommentThread(store, comment);
  return (
    <View style={[styles.row, { borderColor: faint }]}>
      <CommentItem
        store={store}
        comment={comment}
        onOpen={open}
        onReplied={(reply) => openCommentThread(store, reply)}
      >
        {replyCount > 0 && <CommentRepliesButton count={replyCount} onPress={open} />}
      </CommentItem>
    </View>
  );
}

/**
 * The caller leaves it out at zero, so it doesn't have to handle an empty thread.
 */
const CommentRepliesButton = ({ count, onPress }: { count: number; onPress: () => void }) => (
  <View style={styles.replies}>
    <AppButton label={`+${count} replies`} onPress={onPress} />
  </View>
);

/**
 * Stands above the comments and can show two notices at once, for example when the user views
 * their own comments on a post that has comments disabled. Each text is its own key, as the two
 * always differ.
 */
function Notices({ store: { resource, sort } }: { store: CommentStore }) {
  const notices = useReactive(() => {
    const held = resource.value;
    const isClosed =
      held instanceof EmberlitPost && held.allowComments === PostAllowComments.disabled;
    return [
      sort.value === 'you' &&
        `You're currently viewing the ${commentTypeOf(resource).plural} you wrote.`,
      isClosed && 'Comments are disabled for this post.',
    ].filter((notice) => notice !== false);
  });
  return notices.map((notice) => (
    <AppText key={notice} size={13} color="fgMuted" style={styles.notice}>
      {notice}
    </AppText>
  ));
}

/**
 * The message depends on two things, and the right to write comes first: someone who can't comment
 * isn't urged to, whichever tab is open. Among those who can, the tab of their own comments has
 * its own wording.
 */
function NobodyWrote({ store: { resource, sort } }: { store: CommentStore }) {
  const mayWrite = useReactive(() => mayCommentOn(resource));
  const isOwn = useRefValue(sort) === 'you';
  const message = !mayWrite
    ? 'Everyone seems to be in sleep mode.'
    : isOwn
      ? 'Wake up! Say something...'
      : "Everyone else seems to be in sleep mode, why don't you start the conversation?";
  return (
    <View style={styles.empty}>
      <NoCommentsEmptyState message={message} />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  row: { borderBottomWidth: 1 },
  replies: { flexDirection: 'row', paddingLeft: 64, paddingBottom: space.sm },
  notice: { padding: space.md },
  empty: { paddingVertical: 40, paddingHorizontal: space.lg },
});
