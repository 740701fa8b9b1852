/*
 * Joins a room's messages with the editor below them. One editor controller serves both writing
 * and editing: the edited message in the shared screen state decides which document the page
 * arguments name. The composer waits until the room's limits are known, because the editor takes
 * its capabilities from them when it starts.
 */
import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { capabilitiesFromList } from '@/content/document/vocabulary';
import {
  ContentEditorController,
  type ContentEditorPageArgs,
} from '@/content/editor/ContentEditorController';
import { FormPageLayout, useFootAboveTools } from '@/content/editor/FormPageLayout';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel } from '@/models';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { ChatComposer } from './ChatComposer';
import { ChatRoomScope } from './ChatRoomScreenState';
import { ChatTypingIndicator } from './ChatTypingIndicator';

interface ChatWritingAreaProps {
  room: Ref<ChatRoomModel>;
  /** The views above the input. */
  children: ReactNode;
}

/** A room with its one editor, which writes new messages and changes old ones. */
export function ChatWritingArea({ room, children }: ChatWritingAreaProps) {
  const screen = useValueScope(ChatRoomScope);
  // Made once by the initializer, so that drawing again does not replace the editor.
  const [editor] = useState(() => new ContentEditorController());
  const limits = useRefValue(screen.limits);
  const foot = useFootAboveTools(editor);
  const editedId = useReactive(() => screen.editedMessage.value?.value.id ?? null);
  const { roomId } = screen;
  // The memo hands over the same object until the message or the room changes. In room 9, editing
  // message 7 gives the resource 'Chat_Message' with id 7; once the edited message is null again,
  // the arguments name a new message in room 9.
  const modelData = useMemo<ContentEditorPageArgs>(
    () => ({
      id: editedId,
      data: editedId
        ? { kind: 'resource', type: 'Chat_Message', id: editedId }
        : { kind: 'newChatMessage', roomId },
      extra: { roomId },
    }),
    [editedId, roomId],
  );
  // The editor asks what it may offer when it starts, and it starts once this is known.
  const [isReady, setReady] = useState(false);
  // The capabilities have to be set before the composer is let in. A failed fetch also ends the
  // wait: it leaves limits whose two fields are null, so the editor starts with the capabilities
  // it already has and no length limit is passed.
  useEffect(() => {
    if (limits?.capabilities) editor.capabilities.set(capabilitiesFromList(limits.capabilities));
    if (limits) setReady(true);
  }, [limits, editor]);
  // The typing line is placed against the top edge of the foot, so it has to stay inside that
  // view. Until the composer comes, an empty box of 64 keeps its place.
  return (
    <FormPageLayout controller={editor} modelData={modelData}>
      {children}
      <View {...foot}>
        <ChatTypingIndicator room={room} />
        {isReady ? (
          <ChatComposer room={room} editor={editor} lengthLimit={limits?.length ?? null} />
        ) : (
          <View style={styles.empty} />
        )}
      </View>
    </FormPageLayout>
  );
}

const styles = StyleSheet.create({ empty: { height: 64 } });
