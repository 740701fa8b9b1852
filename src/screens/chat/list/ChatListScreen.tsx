/*
 * Shows the list of chats under a filter field, with a bar for inviting friends at the bottom. The
 * filter text lives in the screen and goes down to `Chats`, which reads the chat client through
 * `findChats` and picks between loading, an empty state and the rows. While another page covers
 * this one, `Chats` holds on to its last result, and it catches up when it is in front again.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useChatTileLayout } from '@/content/chat/ChatListTile';
import { showInviteFriendSheet } from '@/content/user/showInviteFriendSheet';
import { searchChattables } from '@/models/chat/chatRules';
import { currentChatClient } from '@/services/chat/ChatClient';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { SearchField } from '@/ui/forms/inputs/SearchField';
import { PageFrame } from '@/ui/layout/PageFrame';
import { dragClosesKeyboard } from '@/ui/lists/PagedScrollView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { EmptyState } from '@/ui/states/EmptyState';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { elevation4Shadows } from '@/ui/theme/shadows';
import { space } from '@/ui/theme/spacing';
import { useIsInFront } from '@/ui/visibility/useIsInFront';
import { ChatLoading } from '../ChatLoading';
import { roomIdOf } from '../roomIdOf';
import { ChatRow } from './ChatRow';

/** Everybody one can write to, those one wrote with last first. */
export function ChatListScreen() {
  const [filter, setFilter] = useState('');
  const { top } = useSafeAreaInsets();
  return (
    <PageFrame bar={<View style={{ height: top }} />}>
      <View style={styles.filter}>
        <SearchField hint="Filter..." value={filter} onChangeText={setFilter} />
      </View>
      <SectionHeader title="Chats" style={styles.heading} />
      <View style={styles.fill}>
        <Chats filter={filter} />
      </View>
      <InviteBar />
    </PageFrame>
  );
}

/** A tracked read. */
function findChats(filter: string) {
  // Both the client and what it holds are read with `.value`, so a new client counts as a change
  // just as a new list does. Without a client the list is empty and not ready.
  const client = currentChatClient.value;
  const chats = client?.chatList.value ?? [];
  // An empty filter keeps the whole list in its order. The copy gives `FlatList` a new array,
  // without which it takes its data for unchanged.
  return {
    isReady: client?.ready.value === true,
    found: filter ? searchChattables(chats, filter) : [...chats],
  };
}

function Chats({ filter }: { filter: string }) {
  // Under an open room every message would move one of the rows.
  const isInFront = useIsInFront();
  // Outlives renders, so there is something to go on showing while the page is covered.
  const shown = useRef<ReturnType<typeof findChats> | null>(null);
  // Under another page the former object is returned and no chat data is read, so new messages
  // cause no work here. The very first run has nothing to fall back on and searches even when
  // covered.
  shown.current = useReactive(() =>
    isInFront || !shown.current ? findChats(filter) : shown.current,
  );
  const { isReady, found } = shown.current;
  const getItemLayout = useChatTileLayout();
  const list = useRef<FlatList>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another filter begins at the top
  useLayoutEffect(() => list.current?.scrollToOffset({ offset: 0, animated: false }), [filter]);
  // Must come before the check for an empty list. Until the client is ready the list may be empty
  // just because nothing has arrived, and people would be told that they have no friends.
  if (!isReady) return <ChatLoading />;
  if (found.length === 0) {
    return (
      <EmptyState
        illustration={illustrations.noCommentsSmall}
        message={
          filter
            ? "We couldn't find what you were looking for."
            : 'You can chat with your friends here, once you make some.'
        }
      />
    );
  }
  return (
    <FlatList
      ref={list}
      data={found}
      // A friend has another record, and so another row, once there is a room for the two.
      keyExtractor={(chat) => `${chat.peek().typeName} ${chat.peek().id} ${roomIdOf(chat)}`}
      getItemLayout={getItemLayout}
      renderItem={({ item }) => <ChatRow chat={item} />}
      keyboardShouldPersistTaps="handled"
      {...dragClosesKeyboard}
    />
  );
}

function InviteBar() {
  const { background } = usePalette();
  return (
    <View style={[styles.bar, { backgroundColor: background }]}>
      <AppButton
        label="Invite a friend"
        variant="outline"
        primary
        block
        onPress={() => void showInviteFriendSheet()}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  filter: { paddingHorizontal: space.md, paddingTop: space.sm },
  heading: { paddingHorizontal: space.md, paddingTop: space.lg, paddingBottom: space.sm },
  bar: { padding: space.md, boxShadow: elevation4Shadows },
});
