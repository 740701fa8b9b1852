/*
 * Draws one comment, or a short placeholder while its author is blocked and the user hasn't asked
 * to see it. Past that gate, the comment's author row, content, stickers, reactions and footer
 * each read from the same comment ref, so a change to the comment redraws the parts that read it.
 * The sticker scope is shared by the content, the row of stickers and the footer. Long press and
 * the footer lead to the same menu, and a single flag decides who may react, taken from the people
 * involved and the store's resource.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLookBehindBlock } from '@/content/user/useLookBehindBlock';
import type { Ref } from '@/core/ref';
import type { Comment } from '@/models';
import { openUserProfile } from '@/pages/profiles';
import type { CommentStore } from '@/services/comments/CommentStore';
import { mayInteractWith } from '@/services/comments/commentRights';
import { toggleReaction } from '@/services/reactions/toggleReaction';
import { AppButton } from '@/ui/button/AppButton';
import { formatDateWithStyle } from '@/ui/format/dates';
import { AppIcon } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { RelativeTimeText } from '@/ui/time/RelativeTimeText';
import { Tappable } from '@/ui/touch/Tappable';
import { openReactionDetails } from '../reaction/openReactionDetails';
import { ReactionChipsRow } from '../reaction/ReactionChipsRow';
import { StickerPlacementScope, StickerScopeContext } from '../sticker/placing/StickerScope';
import { StickerTargetArea } from '../sticker/placing/StickerTargetArea';
import { StickersRow } from '../sticker/StickersRow';
import { UserAvatar } from '../user/UserAvatar';
import { ContentViewer } from '../viewer/ContentViewer';
import { CommentFooter } from './CommentFooter';
import { showCommentMenu } from './showCommentMenu';

/**
 * The text indent is built from this: padding, avatar and gap. Another size here moves the text,
 * the date of the last change, the stickers and the chips along with it.
 */
const AVATAR_PX = 48;
/** Where names and texts begin. */
const TEXT_INDENT = space.md + AVATAR_PX + space.md;

export interface CommentItemProps {
  store: CommentStore;
  comment: Ref<Comment>;
  /** The comment that this one answers. */
  parent?: Ref<Comment>;
  /**
   * Tints the background, to mark the comment that a thread was opened for or that was just
   * written.
   */
  isHighlighted?: boolean;
  /** Opens its thread, where that isn't open yet. */
  onOpen?: () => void;
  /** Brings into view what the user has just answered. */
  onReplied?: (reply: Ref<Comment>) => void;
  /**
   * Handed to the menu, so that a view built around this comment can close once it is gone.
   */
  onRemoved?: () => void;
  /** Below it: how many replies it has. */
  children?: ReactNode;
}

/** A comment with its author, its reactions and the buttons below it. */
export function CommentItem(props: CommentItemProps) {
  const { comment } = props;
  // One value answers two questions: null means the author isn't blocked, and a string is the name
  // that the placeholder shows.
  const blocked = useReactive(() => {
    const { isUnblocked, username } = comment.value.user.value;
    return isUnblocked ? null : username;
  });
  // Called before the early return and whether or not the author is blocked, because hooks must
  // run in the same order on every render.
  const [showsAnyway, showAnyway] = useLookBehindBlock(blocked !== null);
  if (blocked !== null && !showsAnyway) {
    return <HiddenComment username={blocked} onShow={showAnyway} />;
  }
  // A component of its own, so that its menu state and sticker scope come into being only when the
  // comment is really shown. If the author gets blocked meanwhile, it unmounts and these are lost.
  return <ShownComment {...props} />;
}

/**
 * Names the blocked user but shows nothing of the comment; the button lifts the block for this
 * view through the callback it is given.
 */
const HiddenComment = ({ username, onShow }: { username: string; onShow: () => void }) => (
  <View style={styles.hidden}>
    <AppIcon name="friend-remove-2" size={20} color="fgMuted" />
    <AppText size={13} color="fgMuted" style={styles.fill}>
      {`Hidden comment by blocked user @${username}.`}
    </AppText>
    <AppButton label="Show" variant="outline" onPress={onShow} />
  </View>
);

function ShownComment(props: CommentItemProps) {
  const { store, comment, parent, isHighlighted = false, onOpen, onRemoved, children } = props;
  const { surfaceAlt } = usePalette();
  const [isMenuOpen, setMenuOpen] = useState(false);
  // Created by the initializer once per mounted item, not on each render, so that the content, the
  // sticker row and the footer keep the same target. It stays bound to the comment of the first
  // render, so lists need a stable key for each comment.
  const [stickers] = useState(() => new StickerPlacementScope(comment));
  // Everything is read in one pass, so the item has a single subscription for these values.
  // Without mayInteract a press on a chip does nothing, but a long press still opens the details
  // of the reaction.
  const { content, modifiedOn, hasReactions, mayInteract } = useReactive(() => {
    const { content, modifiedOn, reactionCounts, user } = comment.value;
    // Outside a reply there is no parent, so the second entry is undefined. It passes the check
    // below, since undefined is not false; only a person known to be blocked stops the
    // interaction. With an unblocked author and a blocked parent author, for example, the result
    // is false.
    const people = [user, parent?.value.user];
    return {
      content,
      modifiedOn,
      hasReactions: reactionCounts.value.length > 0,
      mayInteract:
        people.every((person) => person?.value.isUnblocked !== false) &&
        mayInteractWith(store.resource),
    };
  });
  // The shade covers the comment from here until the menu's promise settles, which shows which
  // comment the menu belongs to. The shade takes no pointer events, so it doesn't get in the way
  // of presses.
  const openMenu = async () => {
    setMenuOpen(true);
    await showCommentMenu(store, comment, onRemoved);
    setMenuOpen(false);
  };
  return (
    <View
      testID={`comment-${comment.peek().id}`}
      style={isHighlighted && { backgroundColor: surfaceAlt }}
    >
      <Tappable
        // The buttons below say the same to screen readers and keyboards.
        role="none"
        accessible={false}
        tabIndex={-1}
        onPress={onOpen}
        onLongPress={() => void openMenu()}
        pressColor="none"
      >
        <AuthorRow store={store} comment={comment} />
        <View style={styles.text}>
          <StickerScopeContext value={stickers}>
            <StickerTargetArea target={stickers.rootTarget}>
              <ContentViewer content={content} style={textStyle} />
            </StickerTargetArea>
          </StickerScopeContext>
        </View>
      </Tappable>
      {modifiedOn && (
        <AppText variant="bodySmall" color="fgMuted" style={styles.below}>
          <TextSpan weight={700}>Last modified on </TextSpan>
          {formatDateWithStyle(modifiedOn, 'longDate')}
        </AppText>
      )}
      <View style={styles.stickers}>
        <StickersRow target={stickers.rootTarget} style={styles.stickersRow} />
      </View>
      {hasReactions && (
        <View style={styles.chips}>
          <ReactionChipsRow
            target={comment}
            onPress={(emoji) => mayInteract && void toggleReaction(comment, emoji)}
            onLongPress={(emoji) => void openReactionDetails(comment, emoji)}
          />
        </View>
      )}
      <CommentFooter
        {...{ store, comment, parent, stickers, mayInteract }}
        onReplied={props.onReplied}
        onOpenMenu={() => void openMenu()}
      />
      {children}
      {isMenuOpen && <View style={styles.shade} />}
    </View>
  );
}

/**
 * Kept outside the component so that the viewer gets the same object on every render.
 */
const textStyle = { baseTextStyle: { size: 15 } };

/**
 * The avatar opens the author's profile, the user's own included. On both lines the name shrinks
 * when space is short, while the time keeps its width.
 */
function AuthorRow({ store, comment }: { store: CommentStore; comment: Ref<Comment> }) {
  // Goes through two refs, the comment and then its user, so a new display name shows up here
  // without any change to the comment.
  const { user, displayName, username, postedOn } = useReactive(() => {
    const { user, postedOn } = comment.value;
    const { displayName, username } = user.value;
    return { user, displayName, username, postedOn };
  });
  return (
    <View style={styles.author}>
      <UserAvatar
        user={user}
        size={AVATAR_PX}
        onPress={() => void openUserProfile({ user, allowSelf: true })}
      />
      <View style={styles.fill}>
        <View style={styles.line}>
          <AppText weight={700} numberOfLines={1} style={styles.name}>
            {displayName}
          </AppText>
          <RelativeTimeText
            date={postedOn}
            variant="bodySmall"
            color="fgMuted"
            style={styles.time}
          />
        </View>
        <View style={styles.line}>
          <AppText size={13} color="fgMuted" numberOfLines={1} style={styles.name}>
            {`@${username}`}
          </AppText>
          <AuthorLabels store={store} comment={comment} />
        </View>
      </View>
    </View>
  );
}

/** Apart, since each page of comments brings the collaborators again. */
function AuthorLabels({ store, comment }: Pick<CommentItemProps, 'store' | 'comment'>) {
  // Up to three labels in a fixed order. Conditions that fail leave false, which the filter drops:
  // a pinned comment by the owner gives "Pinned" and "Owner". The texts differ from each other, so
  // they can serve as keys.
  const labels = useReactive(() => {
    const { user, isPinned } = comment.value;
    const { id } = user.value;
    return [
      isPinned && 'Pinned',
      store.resourceOwner.value.value.id === id && 'Owner',
      store.collaborators.value.some(({ value }) => value.userId === id) && 'Collaborator',
    ].filter((label) => label !== false);
  });
  return labels.map((label) => (
    <AppText key={label} variant="labelSmall" color="accent">
      {label}
    </AppText>
  ));
}

/**
 * What belongs to the text starts at the same indent, below the name and not below the avatar.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  hidden: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    minHeight: 56,
  },
  author: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  name: { flexShrink: 1 },
  time: { flexShrink: 0 },
  text: { paddingLeft: TEXT_INDENT, paddingRight: space.md },
  below: { paddingLeft: TEXT_INDENT, paddingRight: space.md, paddingTop: space.sm },
  // The row is inset by itself.
  stickersRow: { marginBottom: space.sm },
  stickers: { paddingLeft: TEXT_INDENT - space.md, paddingTop: space.xs },
  chips: { paddingLeft: TEXT_INDENT, paddingRight: space.md, paddingTop: space.sm },
  shade: {
    ...StyleSheet.absoluteFill,
    backgroundColor: '#0000008a',
    pointerEvents: 'none',
  },
});
