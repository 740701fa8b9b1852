/*
 * Renders the row of buttons below a comment and starts what each of them does. Without
 * `mayInteract` the reaction, sticker and reply buttons are gone, while the votes and the menu
 * remain. Votes are read live from the comment and changed through `toggleCommentVote`, whose
 * errors appear as growls. A new like also throws a thumb over its button, by way of a toast stack
 * that belongs to this footer alone.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { Comment } from '@/models';
import { DISLIKE, LIKE, type Vote } from '@/models/comment';
import { openCommentComposer } from '@/pages/posts';
import type { CommentStore } from '@/services/comments/CommentStore';
import { mayCommentOn } from '@/services/comments/commentRights';
import { toggleCommentVote } from '@/services/comments/toggleCommentVote';
import { formatCount, formatCountCompact } from '@/ui/format/counts';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { ToastLayer } from '@/ui/toast/ToastLayer';
import { ToastStack } from '@/ui/toast/ToastStack';
import { Tappable } from '@/ui/touch/Tappable';
import { openLikers } from '../post/likers';
import { placeSticker } from '../post/postHooks';
import { reactWithPickedEmoji } from '../reaction/reactWithPickedEmoji';
import type { StickerPlacementScope } from '../sticker/placing/StickerScope';
import { OwnerBadge } from './OwnerBadge';

const ICON_PX = 16;
/** All of them fit beside each other on a narrow phone. */
const BUTTON_PADDING = 10;

interface CommentFooterProps {
  store: CommentStore;
  comment: Ref<Comment>;
  /**
   * Set when the comment is itself a reply. Such a comment gets no reply button, so answers given
   * here don't nest any deeper.
   */
  parent?: Ref<Comment>;
  stickers: StickerPlacementScope;
  mayInteract: boolean;
  /**
   * Called only if the composer comes back with a reply.
   */
  onReplied?: (reply: Ref<Comment>) => void;
  onOpenMenu: () => void;
}

/** The buttons below a comment: votes, reactions, replies and the menu. */
export function CommentFooter(props: CommentFooterProps) {
  const { store, comment, parent, stickers, mayInteract, onReplied, onOpenMenu } = props;
  // The rights on the resource are asked for only once the other two conditions hold. They are
  // read reactively, so the button can come and go while the footer is on screen.
  const mayReply = useReactive(() => !parent && mayInteract && mayCommentOn(store.resource));
  const reply = async () => {
    const { resource } = store;
    const written = await openCommentComposer({ store, resource, parent: comment });
    if (written) onReplied?.(written);
  };
  return (
    <View style={styles.row}>
      <View style={styles.items}>
        <Votes {...{ store, comment, mayInteract }} />
        {mayInteract && (
          <FooterButton
            icon="add-reaction"
            name="Add a reaction"
            onPress={() => void reactWithPickedEmoji(comment)}
          />
        )}
        {mayInteract && (
          <FooterButton
            icon="sticker"
            name="Place a sticker"
            onPress={() => void placeSticker(stickers)}
          />
        )}
        {mayReply && <FooterButton icon="reply" name="Reply" onPress={() => void reply()} />}
        <OwnerBadge store={store} comment={comment} />
      </View>
      <FooterButton icon="ellipsis-v" name="More options" onPress={onOpenMenu} />
    </View>
  );
}

function Votes({
  store,
  comment,
  mayInteract,
}: Pick<CommentFooterProps, 'store' | 'comment' | 'mayInteract'>) {
  // Created with the first like given here, so that the many comments without one carry no toast
  // layer. Later likes use the same stack again.
  const [thrown, setThrown] = useState<ToastStack | null>(null);
  // No vote by the user becomes null, and then neither thumb is lit.
  const { likes, vote } = useReactive(() => ({
    likes: comment.value.votes,
    vote: comment.value.userVote.value?.kind ?? null,
  }));
  const toggle = (wanted: Vote) => () => {
    // The like button stays enabled for people who may not vote, because a long press on it still
    // opens the list of likers. The press therefore has to be turned away here, whereas the
    // dislike button is disabled outright.
    if (!mayInteract) return;
    // The thumb flies only when a like is newly set, also when it replaces a dislike, but not when
    // a like that is already there is pressed again. It doesn't wait for the request to be
    // answered.
    if (wanted === LIKE && vote !== LIKE) {
      const stack = thrown ?? new ToastStack();
      stack.show(<AppIcon name="thumbs-up" size={24} color="accent" />);
      // From the second like on this sets the same object, which React treats as no change; the
      // stack itself has to tell its layer about new toasts.
      setThrown(stack);
    }
    toggleCommentVote(comment, store.resource, wanted).catch((error) => showErrorGrowl(error));
  };
  return (
    <>
      <View>
        <FooterButton
          icon="thumbs-up"
          name="Like"
          count={likes}
          isOn={mayInteract && vote === LIKE}
          onPress={toggle(LIKE)}
          onLongPress={() => void openLikers({ comment })}
        />
        {thrown && (
          <View style={styles.thrown}>
            <ToastLayer stack={thrown} />
          </View>
        )}
      </View>
      <FooterButton
        icon="thumbs-down"
        name="Dislike"
        isOn={mayInteract && vote === DISLIKE}
        disabled={!mayInteract}
        onPress={toggle(DISLIKE)}
      />
    </>
  );
}

interface FooterButtonProps {
  icon: IconName;
  name: string;
  /**
   * Zero, like a missing count, shows no number and adds none to the label for screen readers.
   */
  count?: number;
  isOn?: boolean;
  disabled?: boolean;
  onPress: () => void;
  onLongPress?: () => void;
}

/**
 * `presses` hands both press handlers on to the `Tappable` as they are. The label carries the
 * count from `formatCount`, while the narrow button shows the compact form.
 */
function FooterButton({ icon, name, count = 0, isOn, disabled, ...presses }: FooterButtonProps) {
  const color = isOn ? 'accent' : 'fgMuted';
  return (
    <Tappable
      aria-label={count > 0 ? `${name}, ${formatCount(count)}` : name}
      aria-pressed={isOn}
      disabled={disabled}
      style={styles.button}
      {...presses}
    >
      <AppIcon name={icon} size={ICON_PX} color={color} />
      {count > 0 && (
        <AppText size={13} weight={700} color={color}>
          {formatCountCompact(count)}
        </AppText>
      )}
    </Tappable>
  );
}

/**
 * The row's padding is 72 - 10 = 62, and the first button adds its own 10, so its icon starts 72
 * from the edge. A change to `BUTTON_PADDING` leaves that sum as it is. `thrown` covers the like
 * button but lets touches through, so the button still works while a thumb is in the air.
 */
const styles = StyleSheet.create({
  // The buttons' own padding brings their icons in line with the text.
  row: { flexDirection: 'row', paddingLeft: 72 - BUTTON_PADDING, paddingVertical: space.xs },
  items: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    minHeight: 36,
    paddingHorizontal: BUTTON_PADDING,
    borderRadius: 18,
  },
  thrown: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
});
