import { useEffect, useRef, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Comment } from '@/models';
import { useCloser } from '@/routes/back';
import type { CommentStore } from '@/services/comments/CommentStore';
import { ScrollToTopController } from '@/ui/lists/ScrollToTopController';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { CommentItem } from './CommentItem';
import { CommentListView } from './CommentListView';
import { CommentsFoot } from './CommentsFoot';
import { CommentsHeader } from './CommentsHeader';

/** So much of the comment above the linked reply stays in view. */
const STILL_SEEN = 96;
/** How much of a thread can be seen at least, in a sheet that is not pulled up. */
const SURELY_SEEN = 300;

interface ThreadViewProps {
  store: CommentStore;
  rootId: number;
  /** The one that people were led to, at first. */
  linkedId?: number;
}

/** A comment with its replies. */
export function ThreadView({ store, rootId, ...link }: ThreadViewProps) {
  const [linkedId, setLinkedId] = useState(link.linkedId ?? rootId);
  const [scroller] = useState(() => new ScrollToTopController());
  const shownId = useRef<number | null>(null);
  const showReply = (reply: Ref<Comment>) => setLinkedId(reply.peek().id);
  /** Once it has its place. */
  const scrollToLinked = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    if (shownId.current === linkedId) return;
    shownId.current = linkedId;
    const isSeen = layout.y + layout.height <= SURELY_SEEN;
    scroller.scrollController.jumpTo(isSeen ? 0 : Math.max(layout.y - STILL_SEEN, 0));
  };
  const { root, replies } = store.threadOf(rootId);
  const close = useCloser();
  useEffect(() => store.attachView(rootId), [store, rootId]);
  useEffect(() => {
    // The list above knows only some of many replies.
    if (replies.isLoaded.peek()) void replies.refresh();
  }, [replies]);
  const { parent, count, linked } = useReactive(() => ({
    parent: root.value,
    count: replies.items.value.length,
    linked: replies.items.value.find((reply) => reply.peek().id === linkedId),
  }));
  const drawReply = (reply: Ref<Comment>) => (
    <CommentItem
      store={store}
      comment={reply}
      parent={parent ?? undefined}
      isHighlighted={reply === linked}
    />
  );
  return (
    <View style={styles.fill}>
      <CommentsHeader resource={store.resource} count={count} isThread />
      <CommentListView
        list={replies}
        controller={scroller}
        renderRow={(reply) => (reply === linked ? null : drawReply(reply))}
      >
        {parent && (
          <CommentItem
            store={store}
            comment={parent}
            isHighlighted={rootId === linkedId}
            onReplied={showReply}
            onRemoved={close}
          />
        )}
        {/* The linked reply stands last, even if it isn't on the first page. */}
        {linked && (
          <View key={linkedId} onLayout={scrollToLinked}>
            {drawReply(linked)}
          </View>
        )}
      </CommentListView>
      {parent && (
        <CommentsFoot
          resource={store.resource}
          store={store}
          parent={parent}
          onWritten={showReply}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
