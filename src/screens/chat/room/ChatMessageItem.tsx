/*
 * Draws one message row: day divider, avatar, bubble, badge, reactions and, when selected, its
 * time beside the bubble. The row reads everything it needs in one reactive step and hands the
 * result down to the bubble. Grouping flags from the room decide the layout: the first message of
 * a group carries the author's name and time, the last one the avatar. A tap selects the message
 * or, after a failure, sends it again; a long press opens its actions. Selection and editing live
 * in the shared screen state, so at most one message is selected and one edited at a time.
 */
import { memo, useEffect, useRef, useState } from 'react';
import { Animated, Platform, StyleSheet, View } from 'react-native';
import { spokenText } from '@/content/document/plainText';
import { openReactionDetails } from '@/content/reaction/openReactionDetails';
import { ReactionChipsRow } from '@/content/reaction/ReactionChipsRow';
import { ChatAvatar } from '@/content/user/ChatAvatar';
import { ContentViewer } from '@/content/viewer/ContentViewer';
import type { Ref } from '@/core/ref';
import type { ChatMessageModel, ChatRoomModel, ChatUserModel } from '@/models';
import { currentChatHost } from '@/models/chat/chatHost';
import { type ChatBadge, chatBadgeOf } from '@/models/chat/chatRules';
import type { MessageRef } from '@/models/chat/messageOrder';
import { resendMessage } from '@/services/chat/chatSending';
import { toggleReaction } from '@/services/reactions/toggleReaction';
import { formatDateWithStyle } from '@/ui/format/dates';
import { AppIcon } from '@/ui/icons/AppIcon';
import { nativeDriver, useReducedMotion } from '@/ui/motion/motion';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { DateDivider } from '@/ui/sections/DateDivider';
import { AppText } from '@/ui/text/AppText';
import { onPicture } from '@/ui/text/onPicture';
import { useSpokenText } from '@/ui/text/useSpokenText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { lowShadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { useHeld } from '@/ui/time/useHeld';
import { Tappable } from '@/ui/touch/Tappable';
import { Tooltip } from '@/ui/touch/Tooltip';
import { tapWithoutFinger } from '@/ui/touch/tapWithoutFinger';
import { ChatRoomScope } from './ChatRoomScreenState';
import { showMessageActions } from './messageActions';

interface ChatMessageItemProps {
  message: MessageRef;
  room: Ref<ChatRoomModel>;
}

/** So long a message may be on its way before that is worth a word. */
const SLOW_MS = 500;
/**
 * One wording for three uses: the line in the bubble, the announcement when sending fails, and the
 * end of the label on Android.
 */
const FAILED = 'Failed to send, tap to retry';
const AVATAR = 32;
/** The column of the faces with the space beside it. */
const GUTTER = AVATAR + space.md;

const contentStyle = { blockSpacing: space.sm, maxMediaWidth: 200, maxMediaHeight: 400 };

/** One message with what surrounds it: its day, its author, how it fares, what people think of it. */
export const ChatMessageItem = memo(({ message, room }: ChatMessageItemProps) => {
  const screen = useValueScope(ChatRoomScope);
  // The edited and selected message are compared by reference, so a row must be given the very
  // object that the screen state holds.
  const view = useReactive(() => {
    const held = message.value;
    const { editedMessage, selectedMessage } = screen;
    return {
      held,
      // A copy, since the state changes in place.
      state: { ...room.peek().messageState(message) },
      isQueued: room.peek().outgoingMessages.peek().has(message),
      isMine: held.userId === currentChatHost.value?.currentUser.value?.peek().id,
      isEdited: editedMessage.value === message,
      isSelected: selectedMessage.value === message,
      isOnPicture: room.value.background.value !== null,
      badge: chatBadgeOf(room.value, held),
    };
  });
  const { held, state, isQueued, isSelected, isOnPicture } = view;
  // Tapping a selected message clears the selection, and tapping another moves it there. A failed
  // message is never selected: its tap clears any selection and resends, which needs a channel and
  // otherwise does nothing more.
  const select = () => {
    screen.selectedMessage.set(state.sendFailed || isSelected ? null : message);
    const { channel } = screen;
    if (state.sendFailed && channel) void resendMessage(channel, room.peek(), message);
  };
  const openActions = () => showMessageActions(screen, room, message);
  // TalkBack says a message as one.
  const outcome = state.sendFailed && Platform.OS === 'android' ? `. ${FAILED}` : '';
  // Names the author, so that a screen reader user can tell the action buttons of different rows
  // apart.
  const actionsLabel = `${held.user.peek().displayName}, actions`;
  return (
    <View style={isQueued && !state.sendFailed && styles.queued}>
      {state.showsDate && (
        <View style={styles.day}>
          <DateDivider date={held.loggedOn} highlighted={isOnPicture} />
        </View>
      )}
      <Tappable
        role="article"
        // VoiceOver would reach nothing inside: no link, no reaction, no button of an invite.
        accessible={Platform.OS !== 'ios'}
        aria-label={`${held.user.peek().displayName}: ${spokenText(held.content)}${outcome}`}
        pressColor="none"
        onPress={select}
        onLongPress={openActions}
        style={[styles.row, state.isFirstInGroup && styles.first]}
      >
        <View style={styles.side}>
          {state.isLastInGroup && (
            <Tappable aria-label={actionsLabel} onPress={openActions} style={styles.face}>
              <ChatAvatar user={held.user} indicator="verified" size={AVATAR} />
            </Tappable>
          )}
          {/* TalkBack can hold the message itself. */}
          {!state.isLastInGroup && Platform.OS !== 'android' && (
            <View
              role="button"
              aria-label={actionsLabel}
              {...tapWithoutFinger(openActions)}
              style={styles.faceless}
            />
          )}
        </View>
        <Bubble {...view} message={message} />
        {!state.isFirstInGroup && (
          <TimeInGutter time={held.loggedOn} isShown={isSelected} isOnPicture={isOnPicture} />
        )}
      </Tappable>
    </View>
  );
});

/**
 * The row spreads its whole view into the bubble; these are the parts the bubble takes from it.
 */
interface BubbleProps {
  message: MessageRef;
  held: ChatMessageModel;
  state: { isFirstInGroup: boolean; sendFailed: boolean };
  isQueued: boolean;
  isEdited: boolean;
  badge: ChatBadge | null;
}

/**
 * Draws the bubble itself. The border is always there and merely transparent when the message
 * isn't being edited, so starting an edit doesn't shift the layout.
 */
function Bubble({ message, held, state, isQueued, isEdited, badge }: BubbleProps) {
  const { surface, accent } = usePalette();
  // A message can be queued and failed at once, so both are checked: the "(sending...)" line goes
  // away as soon as the failure line takes over. Anything sent within 500 ms never shows it.
  const isSlow = useHeld(isQueued && !state.sendFailed, SLOW_MS);
  // Only a failure that happens while the row is mounted is spoken. Scrolling back to an old
  // failed message draws the line without announcing it again.
  const hasJustFailed = useIsNews(state.sendFailed);
  useSpokenText(hasJustFailed ? FAILED : undefined);
  // Reactions can be toggled only on ordinary content that a person wrote and that has left the
  // queue. For other messages the chips get no press handler, though a long press still opens the
  // details.
  const canReact = held.type === 'content' && !held.isAutomated && !isQueued;
  return (
    <View
      style={[
        styles.bubble,
        { backgroundColor: surface, borderColor: isEdited ? accent : 'transparent' },
      ]}
    >
      {state.isFirstInGroup && <AuthorLine user={held.user} time={held.loggedOn} />}
      <ContentViewer content={held.content} style={contentStyle} />
      {held.editedOn && (
        <AppText size={13} color="fgMuted">
          (edited)
        </AppText>
      )}
      {isSlow && (
        <AppText size={13} color="fgMuted">
          (sending...)
        </AppText>
      )}
      {state.sendFailed && (
        <View style={styles.failed} role="alert">
          <AppIcon name="notice" size={14} color="notice" />
          <AppText size={13} weight={700}>
            {FAILED}
          </AppText>
        </View>
      )}
      <ReactionChipsRow
        target={message}
        onPress={canReact ? (emoji) => void toggleReaction(message, emoji) : undefined}
        onLongPress={(reaction) => void openReactionDetails(message, reaction)}
      />
      {badge && (state.isFirstInGroup || held.isAutomated) && <AuthorBadge {...badge} />}
    </View>
  );
}

/** Whether something has become true since it was first drawn. */
function useIsNews(isTrue: boolean): boolean {
  // Remembers across draws that the value was false at least once. True from the first draw gives
  // false; false and then true gives true. After a retry the value turns false again, and a second
  // failure is still news.
  const wasFalse = useRef(false);
  if (!isTrue) wasFalse.current = true;
  return isTrue && wasFalse.current;
}

/**
 * The name and handle share one line that is cut when too long, while the time beside it keeps its
 * full width. Reading the user reactively lets a rename reach messages already drawn.
 */
function AuthorLine({ user, time }: { user: Ref<ChatUserModel>; time: Date }) {
  const { displayName, handle } = useReactive(() => user.value);
  const clock = useReactive(() => formatDateWithStyle(time, 'shortTime'));
  return (
    <View style={styles.author}>
      <AppText numberOfLines={1} style={styles.names}>
        <AppText size={13} weight={700}>
          {displayName}
        </AppText>
        <AppText size={11} color="fgMuted">{` ${handle}`}</AppText>
      </AppText>
      <AppText size={12} color="fgMuted">
        {clock}
      </AppText>
    </View>
  );
}

/**
 * Hangs over the bubble's upper left corner by 10 px each way, which is half its disc of 20.
 * Tapping it shows the label, as the icon alone doesn't say the role.
 */
function AuthorBadge({ icon, label }: ChatBadge) {
  const { biBg } = usePalette();
  return (
    <View style={styles.badge}>
      <Tooltip message={() => label} trigger="tap">
        <View role="img" aria-label={label} style={[styles.badgeDisc, { backgroundColor: biBg }]}>
          <AppIcon name={icon} size={13} color="biFg" />
        </View>
      </Tooltip>
    </View>
  );
}

/**
 * Used only for messages that are not first in their group, since the first one already has its
 * time in the author line.
 */
interface TimeInGutterProps {
  time: Date;
  isShown: boolean;
  isOnPicture: boolean;
}

/** Slides in from the edge for the message that was tapped. */
function TimeInGutter({ time, isShown, isOnPicture }: TimeInGutterProps) {
  // 0 is hidden and 1 is fully in place; the same value drives both the opacity and the shift. The
  // ref keeps one value for the life of the row.
  const shown = useRef(new Animated.Value(0)).current;
  // Differs from isShown during the slide out: the text must stay mounted until that has ended,
  // and rows never tapped mount nothing.
  const [isDrawn, setDrawn] = useState(isShown);
  const isStill = useReducedMotion();
  // Set while drawing, so React draws again at once with the text mounted. The check on isDrawn
  // keeps this from looping.
  if (isShown && !isDrawn) setDrawn(true);
  // With reduced motion the duration is 0 and the time appears or goes without a slide.
  useEffect(() => {
    const slide = Animated.timing(shown, {
      toValue: isShown ? 1 : 0,
      duration: isStill ? 0 : 200,
      useNativeDriver: nativeDriver,
    });
    // A slide that was stopped reports finished as false. Without that check, tapping again during
    // the slide out could unmount the time that is just coming back.
    slide.start(({ finished }) => {
      if (finished && !isShown) setDrawn(false);
    });
    // Ends the running slide before the next one starts on the same value, and on unmount.
    return () => slide.stop();
  }, [shown, isShown, isStill]);
  if (!isDrawn) return null;
  // At 0.5 the time stands half a gutter to the left of its place and is half opaque.
  const translateX = shown.interpolate({ inputRange: [0, 1], outputRange: [-GUTTER, 0] });
  return (
    <Animated.View style={[styles.time, { opacity: shown, transform: [{ translateX }] }]}>
      <AppText
        size={9}
        align="center"
        numberOfLines={1}
        weight={isOnPicture ? 700 : 400}
        color={isOnPicture ? onPicture.color : 'fgMuted'}
        style={isOnPicture && onPicture.shadow}
      >
        {formatDateWithStyle(time, 'shortTimeNoMeridiem')}
      </AppText>
    </Animated.View>
  );
}

/**
 * The bubble's padding is reduced by the 1.5 px of its border, so that the two together come to
 * space.md.
 */
const styles = StyleSheet.create({
  queued: { opacity: 0.5 },
  day: { paddingTop: space.sm, paddingHorizontal: space.md },
  row: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingBottom: space.xs,
  },
  first: { paddingTop: space.sm },
  side: { width: AVATAR },
  face: { borderRadius: radius.pill },
  /** Only for keys and screen readers. */
  faceless: { height: AVATAR, borderRadius: radius.pill, pointerEvents: 'none' },
  bubble: {
    flex: 1,
    gap: space.xs,
    padding: space.md - 1.5,
    borderWidth: 1.5,
    borderRadius: radius.md,
    boxShadow: lowShadows,
  },
  author: { flexDirection: 'row', alignItems: 'baseline', gap: space.sm },
  names: { flex: 1 },
  failed: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  badge: { position: 'absolute', left: -10, top: -10 },
  badgeDisc: {
    width: 20,
    height: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  time: { position: 'absolute', left: 0, bottom: space.md, width: GUTTER + space.md },
});
