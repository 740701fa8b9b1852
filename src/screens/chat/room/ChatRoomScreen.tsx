/*
 * Runs one conversation from joining to leaving and lays out its page. A screen state, made anew
 * for each client and room, is shared through ChatRoomScope with the messages, the input, the
 * settings and the members. The room appears as soon as either the channel or the local store has
 * it; until then a loading view stands there. Panels lie over the conversation, which stays
 * mounted beneath them and keeps its scroll place and its input.
 */
import { type ReactNode, useEffect, useMemo } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { BackgroundView } from '@/content/background/BackgroundView';
import type { Ref } from '@/core/ref';
import { ChatRoomModel, findRef } from '@/models';
import { groupChoicesFor } from '@/models/chat/chatRules';
import { openRoomId } from '@/models/chat/openRoom';
import { openChatGroupEditorPage } from '@/pages/chat';
import { useBackRule } from '@/routes/back';
import { currentChatClient } from '@/services/chat/ChatClient';
import { AppButton } from '@/ui/button/AppButton';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useOutOfReach } from '@/ui/pager/useOutOfReach';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { ChatLoading } from '../ChatLoading';
import { ChatMessageArea } from './ChatMessageArea';
import { ChatRoomMembersPanel } from './ChatRoomMembersPanel';
import { ChatRoomScope, ChatRoomScreenState } from './ChatRoomScreenState';
import { ChatRoomSettingsPanel } from './ChatRoomSettingsPanel';
import { ChatRoomTitle } from './ChatRoomTitle';
import { ChatWritingArea } from './ChatWritingArea';
import { useUnsentGuard } from './useUnsentGuard';

/** One conversation. What the app knows of it stands there at once; the rest comes with the join. */
export function ChatRoomScreen({ roomId }: { roomId: number }) {
  const client = useRefValue(currentChatClient);
  // A new client or room gets a new state, so no panel, selection or edit carries over from the
  // one before.
  const screen = useMemo(() => new ChatRoomScreenState(client, roomId), [client, roomId]);
  // The channel's room goes first; before there is one, the copy the app already holds is used, if
  // any.
  const room = useReactive(() => screen.channel?.room.value ?? findRef(ChatRoomModel, roomId));

  // The void drops the returned value, since an effect may return nothing but a cleanup function.
  useEffect(() => void screen.fetchLimits(), [screen]);
  useEffect(() => {
    client?.joinRoom(roomId);
    // Leaves the room, unless a new page of it has taken over.
    return () => {
      // Going from room 5 to room 8, openRoomId is already 8 when the page of 5 is cleaned up, so
      // 5 is left. If a new page of 5 has replaced this one, the id is still 5 and the room stays
      // joined.
      if (openRoomId.peek() !== roomId) client?.leaveRoom(roomId);
    };
  }, [client, roomId]);

  // Must come after the hooks above, which React needs to run in the same order on every draw.
  if (!room) {
    return (
      <PageFrame>
        <ChatLoading />
      </PageFrame>
    );
  }
  return (
    <ChatRoomScope value={screen}>
      <OpenRoom screen={screen} room={room} />
    </ChatRoomScope>
  );
}

interface OpenRoomProps {
  screen: ChatRoomScreenState;
  room: Ref<ChatRoomModel>;
}

/**
 * Stacks up to three layers, later ones on top: the conversation, the settings, the members.
 * Opened from the settings, the members cover them and both stay mounted; opened directly, they
 * lie on the conversation alone.
 */
function OpenRoom({ screen, room }: OpenRoomProps) {
  const { background } = usePalette();
  // The panels need an opaque ground of their own, or the conversation beneath would show through.
  const ground = [StyleSheet.absoluteFill, { backgroundColor: background }];
  const panel = useRefValue(screen.panel);
  const { backdrop, name } = useReactive(() => ({
    backdrop: room.value.background,
    name: room.value.title,
  }));
  useUnsentGuard(room);
  return (
    <PageFrame
      name={name}
      title={<RoomPageTitle screen={screen} room={room} />}
      actions={<RoomActions screen={screen} room={room} />}
    >
      <Coverable isCovered={panel !== null} style={styles.fill}>
        <BackgroundView background={backdrop} style={StyleSheet.absoluteFill} />
        <ChatWritingArea room={room}>
          <ChatMessageArea room={room} />
        </ChatWritingArea>
      </Coverable>
      {panel !== null && <BackFromPanel screen={screen} />}
      {/* The settings stay below the members that were opened from there, with what was typed. */}
      {(panel === 'settings' || screen.cameFromSettings) && (
        <Coverable isCovered={panel === 'members'} style={ground}>
          <ChatRoomSettingsPanel room={room} />
        </Coverable>
      )}
      {panel === 'members' && (
        <View style={ground}>
          <ChatRoomMembersPanel room={room} />
        </View>
      )}
    </PageFrame>
  );
}

/** Comes with the panel: asked after what stands in that, and before the input below. */
function BackFromPanel({ screen }: { screen: ChatRoomScreenState }): null {
  // A component of its own because a hook can't be called conditionally: the rule exists just as
  // long as this is mounted, which is while a panel is open.
  useBackRule({ applies: () => true, run: () => screen.leavePanel(), isStep: true });
  return null;
}

interface CoverableProps {
  isCovered: boolean;
  style: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Keeps a covered part of the page from screen readers and the keyboard. */
function Coverable({ isCovered, style, children }: CoverableProps) {
  // Hiding takes several means at once, as platforms differ: aria-hidden and
  // importantForAccessibility for screen readers, and the props from useOutOfReach. The children
  // stay mounted, so their state survives being covered.
  const box = useOutOfReach(isCovered);
  return (
    <View
      {...box}
      aria-hidden={isCovered}
      importantForAccessibility={isCovered ? 'no-hide-descendants' : 'auto'}
      style={style}
    >
      {children}
    </View>
  );
}

const panelTitles = { settings: 'Settings', members: 'Members' } as const;

function RoomPageTitle({ screen, room }: OpenRoomProps) {
  // Null without a panel. With the settings open, a group gives "Group Settings" and a chat of two
  // "Chat Settings".
  const title = useReactive(() => {
    const panel = screen.panel.value;
    return panel && `${room.value.isGroup ? 'Group' : 'Chat'} ${panelTitles[panel]}`;
  });
  return <ChatRoomTitle room={room} panelTitle={title} />;
}

/**
 * The buttons follow the panel: the menu button shows only over the bare conversation, and Save
 * only on the settings. The form alone wouldn't do as a condition, since the settings can stay
 * mounted beneath the members.
 */
function RoomActions({ screen, room }: OpenRoomProps) {
  const { panel, form } = useReactive(() => ({
    panel: screen.panel.value,
    form: screen.settingsForm.value,
  }));
  // Reads the room and the client at the moment of the press, so the choices are current. Without
  // a client or a known current user the press does nothing.
  const addPeople = () => {
    const { client } = screen;
    if (!client?.currentUser.peek()) return;
    const { candidates, chosen } = groupChoicesFor(room.peek(), client);
    void openChatGroupEditorPage({ room, candidates, initialSelection: chosen });
  };
  return (
    <>
      <AppButton icon="friend-add-1" accessibilityLabel="Add people" onPress={addPeople} />
      {form && panel === 'settings' && <AppFormSubmitButton form={form} label="Save" />}
      {panel === null && (
        <AppButton
          icon="ellipsis-v"
          accessibilityLabel="Chat settings"
          onPress={() => screen.showPanel('settings')}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
