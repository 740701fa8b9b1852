/*
 * Draws the scrolling messages of a room, with a button for unseen news and one to cancel an edit.
 * The list reports its place on scrolling, and that place decides two things: whether incoming
 * messages are held back, and whether an older page is fetched. The room carries the paused state,
 * so it is resumed when this area goes away. The screen state is lent a scrollToNewest function,
 * through which code elsewhere can move the list.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel } from '@/models';
import type { MessageRef } from '@/models/chat/messageOrder';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { RowsFromEnd } from '@/ui/lists/RowsFromEnd';
import type { PlaceInList } from '@/ui/lists/rowsFromEndProps';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { AppTag } from '@/ui/tag/AppTag';
import { AppText } from '@/ui/text/AppText';
import { onPicture } from '@/ui/text/onPicture';
import { floatingShadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { ChatMessageItem } from './ChatMessageItem';
import { ChatRoomScope } from './ChatRoomScreenState';
import { SpokenMessages } from './SpokenMessages';

/** Further from the newest message somebody reads, and what comes must not push that away. */
const READING_PX = 20;
/**
 * Older messages are asked for this far before the oldest loaded row, so that they can arrive
 * before the reader gets there.
 */
const LOAD_OLDER_PX = 600;

/** The messages of a room, the newest at the bottom. */
export function ChatMessageArea({ room }: { room: Ref<ChatRoomModel> }) {
  const screen = useValueScope(ChatRoomScope);
  const list = useRef<{ scrollToNewest(): void }>(null);
  // Null until the list first reports its place. A ref, since a new place on scrolling must not
  // redraw the area.
  const place = useRef<PlaceInList | null>(null);
  // Before the join there is no channel and thus no older pager. hasOlder then counts as true, so
  // an empty room shows the loading header and not the text of NoMessages.
  const { rows, hasNews, isEdited, older, hasOlder } = useReactive(() => {
    const older = screen.channel?.older.value ?? null;
    return {
      rows: room.value.messagesWithOutgoing,
      hasNews: room.value.queuedMessages.value.length > 0,
      isEdited: screen.editedMessage.value !== null,
      older,
      hasOlder: older?.hasOlder.value ?? true,
    };
  });

  // With 450 px left above, this loads; with 900 it does nothing. A failed load is swallowed here,
  // and the next scroll or redraw tries again.
  const loadOlder = () => {
    if (place.current && place.current.fromOldest <= LOAD_OLDER_PX) older?.load().catch(() => {});
  };
  // At 35 px from the newest message the room is paused and arrivals wait in its queue; back at 12
  // px it resumes. Resuming only when paused spares the call on every other scroll report.
  const follow = (now: PlaceInList) => {
    place.current = now;
    const held = room.peek();
    if (now.fromNewest > READING_PX) held.isPaused = true;
    else if (held.isPaused) held.resume();
    loadOlder();
  };
  // Where the first page doesn't fill the view, nothing moves that would ask for the next.
  useEffect(loadOlder);
  // The cleanup resumes the room, or one left while scrolled up would stay paused and keep
  // queueing its messages.
  useEffect(() => {
    screen.scrollToNewest = () => list.current?.scrollToNewest();
    return () => room.peek().resume();
  }, [screen, room]);

  // Kept in state so the function stays the same across redraws; a fresh one each time could make
  // the list draw its rows anew.
  const [renderRow] = useState(() => (message: MessageRef) => (
    <ChatMessageItem message={message} room={room} />
  ));
  // The key comes from the room's state for the message rather than from the message itself.
  const [keyOf] = useState(() => (message: MessageRef) => room.peek().messageState(message).key);
  // Resumes at once rather than waiting for follow to see the list arrive within 20 px of the end.
  const showNews = () => {
    list.current?.scrollToNewest();
    room.peek().resume();
  };
  return (
    <View style={styles.fill}>
      {/* Only after the join, whose messages are no news. */}
      {older && <SpokenMessages room={room} />}
      {rows.length > 0 || hasOlder ? (
        <RowsFromEnd
          rows={rows}
          renderRow={renderRow}
          keyOf={keyOf}
          handle={list}
          header={hasOlder ? loadingOlder : null}
          onPlaceChange={follow}
        />
      ) : (
        <NoMessages room={room} />
      )}
      {hasNews && (
        <View style={styles.news}>
          <Tappable aria-label="New Messages" onPress={showNews} style={styles.newsTag}>
            <AppTag text="New Messages" variant="highlight" bold fontSize={11} />
          </Tappable>
        </View>
      )}
      {isEdited && (
        <View style={styles.cancel}>
          <AppButton
            icon="remove"
            iconSize={16}
            variant="solid"
            shape="circle"
            accessibilityLabel="Cancel editing"
            onPress={() => screen.editedMessage.set(null)}
            style={styles.cancelButton}
          />
        </View>
      )}
    </View>
  );
}

/**
 * Shown only when there are no rows and the pager has said that nothing older exists.
 */
function NoMessages({ room }: { room: Ref<ChatRoomModel> }) {
  const { isGroup, isOnPicture } = useReactive(() => ({
    isGroup: room.value.isGroup,
    isOnPicture: room.value.background.value !== null,
  }));
  // Over a background picture the text turns bold and takes the colour and shadow meant for
  // pictures, to stay readable.
  const look = isOnPicture ? onPicture : null;
  return (
    <View style={styles.empty}>
      <IllustrationImage illustration={illustrations.noChat} />
      <AppText
        size={15}
        align="center"
        weight={look ? 700 : 400}
        color={look?.color ?? 'foreground'}
        style={[styles.emptyText, look?.shadow]}
      >
        {isGroup
          ? 'Waiting for friends to load in. Encourage them with a message!'
          : 'Your friend is still loading. Encourage them with a message!'}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  loading: { height: 64, alignItems: 'center', justifyContent: 'center' },
  news: { position: 'absolute', left: 0, right: 0, bottom: space.sm, alignItems: 'center' },
  newsTag: { padding: space.xs, borderRadius: radius.sm },
  cancel: { position: 'absolute', right: 12, bottom: 24 },
  cancelButton: { boxShadow: floatingShadows },
  empty: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.md,
    padding: space.xl,
  },
  emptyText: { maxWidth: 350 },
});

/**
 * Stands below the styles because it reads them while the module loads; the component needs it
 * only later, when drawing. As one constant element it is also the same on every redraw.
 */
const loadingOlder = (
  <View style={styles.loading}>
    <LoadingMascot />
  </View>
);
