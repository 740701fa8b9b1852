import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { ContentDocument } from '@/content/document/ContentDocument';
import type { ContentEditorController } from '@/content/editor/ContentEditorController';
import { FormContentField } from '@/content/editor/FormContentField';
import { ContentViewer } from '@/content/viewer/ContentViewer';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel } from '@/models';
import { useBackRule, useRoute } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';
import { AccountService } from '@/services/account/AccountService';
import { rememberForUser } from '@/services/account/rememberForUser';
import { AppButton } from '@/ui/button/AppButton';
import { AppForm } from '@/ui/forms/AppForm';
import { askWhileSending } from '@/ui/forms/useDiscardQuestion';
import { useForm } from '@/ui/forms/useForm';
import { maxContentLengthValidator } from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { useIsLandscape } from '@/ui/layout/useIsLandscape';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { AppText } from '@/ui/text/AppText';
import { onPicture } from '@/ui/text/onPicture';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { useHeld } from '@/ui/time/useHeld';
import { keepsFocus } from '@/ui/touch/keepsFocus';
import { useTooltip } from '@/ui/touch/useTooltip';
import { ChatRoomScope, type ChatRoomScreenState } from './ChatRoomScreenState';
import { submitMessage } from './submitMessage';
import { TypingNotice } from './TypingNotice';

interface ChatComposerProps {
  room: Ref<ChatRoomModel>;
  editor: ContentEditorController;
  lengthLimit: number | null;
}

const USUAL_LIMIT = 1000;
/** A new message has gone by then. */
const SOON_MS = 300;
const LEFT_PICTURE =
  "Your message wasn't sent because its image hadn't finished uploading. Your text was saved.";

/** Tells what was begun in a room and not sent, by the room's id. It is there again with the room. */
const begunMessages = rememberForUser(() => new Map<number, () => ContentDocument>());

/** The input of a room with its button. */
export function ChatComposer({ room, editor, lengthLimit }: ChatComposerProps) {
  const screen = useValueScope(ChatRoomScope);
  const isLandscape = useIsLandscape();
  const { form, field, typing } = useForm(() => {
    const typing = new TypingNotice(() => screen.channel);
    const form = new AppForm({
      confirmDiscard: false,
      onSubmit: () => submitMessage(screen, room, field, typing, editor),
    });
    const field = form.field<ContentDocument>('content', {
      initialValue: ContentDocument.chatMessage(),
      optional: true,
      validators: [maxContentLengthValidator(lengthLimit ?? USUAL_LIMIT)],
    });
    const begun = begunMessages().get(screen.roomId)?.();
    if (begun?.hasContent) field.edit(begun);
    return { form, field, typing };
  });
  useEditedText(room, field, editor, typing);
  useBackRule({
    // A message that waits for its picture can't be sent from elsewhere.
    applies: () => form.submitting.peek() && form.isUnderWay,
    run: async (goOn) => {
      if (await askWhileSending(form)) goOn();
    },
  });
  useEffect(() => {
    const { value } = field;
    // A change was typed if the editor has it already. One made by code reaches the editor later.
    const follow = () => {
      if (value.peek() === editor.document.peek() && value.peek()?.hasContent) typing.typed();
    };
    const stop = value.addListener(follow);
    return () => {
      stop();
      typing.stop();
    };
  }, [field, editor, typing]);

  useEffect(() => {
    const stop = screen.slowMode.addListener(() => screen.slowDown({ hasSent: false }));
    return () => {
      stop();
      screen.sendCooldown.stop();
    };
  }, [screen]);

  const isWaiting = useReactive(() => form.submitting.value && form.isUnderWay);
  const placeholder = useReactive(() => {
    const friend = room.value.pmUser;
    return friend ? `Message ${friend.value.handle}` : 'Enter a message...';
  });
  return (
    <View style={styles.column}>
      {isLandscape && (
        <AppText weight={700} align="center" color={onPicture.color} style={onPicture.shadow}>
          Chat disabled for Landscape...
        </AppText>
      )}
      <View style={styles.row}>
        <View
          collapsable={false}
          style={[styles.input, isLandscape && styles.hidden, isWaiting && styles.faint]}
        >
          <FormContentField
            field={field}
            placeholder={placeholder}
            maxHeight={175}
            isLocked={isWaiting}
          />
        </View>
        {isLandscape && <ReadOnlyText document={field.value} />}
        <SendButton form={form} document={field.value} editor={editor} />
      </View>
    </View>
  );
}

type ContentField = ReturnType<typeof AppForm.prototype.field<ContentDocument>>;

/**
 * A message to be changed comes into the input, and what was begun before is back afterwards. Where
 * somebody removes that message meanwhile, its changed text goes on as a new one.
 */
function useEditedText(
  room: Ref<ChatRoomModel>,
  field: ContentField,
  editor: ContentEditorController,
  typing: TypingNotice,
): void {
  const { editedMessage } = useValueScope(ChatRoomScope);
  const { unsent } = useRoute();
  const edited = useRefValue(editedMessage);
  const begun = useRef<ContentDocument | null>(null);
  useEffect(() => {
    if (begun.current) {
      // What a message was to become is given up, with the pictures that were on their way there.
      editor.giveUpUploads();
    } else if (edited && editor.isUnderWay) {
      // They would come into the other text, and be saved with it.
      showGrowlSnackbar('error', { message: 'You must wait for uploads to finish.' });
      return editedMessage.set(null);
    }
    if (edited) {
      begun.current ??= field.value.peek();
      field.load(ContentDocument.fromJson(edited.peek().content));
      editor.focus();
    } else if (begun.current) {
      // As typed: the change may still be on its way, and its answer must not count this as saved.
      field.edit(begun.current);
      begun.current = null;
    }
    typing.stop();
  }, [edited, field, editor, typing, editedMessage]);
  useEffect(() => {
    const asNewMessage = () => joined(begun.current, field.isDirty ? field.value.peek() : null);
    const readBegun = () => (begun.current ? { [field.name]: asNewMessage() } : {});
    unsent.add(readBegun);
    const { id } = room.peek();
    const messages = begunMessages();
    messages.set(id, asNewMessage);
    const removals = room.peek().removals.subscribe(async (message) => {
      if (message !== editedMessage.peek()) return;
      await editor.readLatest();
      if (message !== editedMessage.peek()) return;
      field.setValue(asNewMessage());
      begun.current = null;
      editedMessage.set(null);
    });
    return () => {
      unsent.delete(readBegun);
      removals.cancel();
      // After a time-out people are asked whether to keep it.
      const isLeft = asNewMessage().hasContent && !AccountService.instance.isTimedOut;
      if (!isLeft && messages.get(id) === asNewMessage) messages.delete(id);
      if (!editor.isUnderWay) return;
      editor.giveUpUploads();
      // Nobody else has to hear of it.
      if (messages === begunMessages()) showGrowlSnackbar('error', { message: LEFT_PICTURE });
    };
  }, [room, field, editor, editedMessage, unsent]);
}

/** One that is alone stays the same text, which the editor needn't load again. */
function joined(...texts: (ContentDocument | null)[]): ContentDocument {
  const [first = ContentDocument.chatMessage(), ...others] = texts.filter(
    (text) => text?.hasContent,
  ) as ContentDocument[];
  if (others.length === 0) return first;
  const content = [first, ...others].flatMap((text) => text.content);
  return new ContentDocument(first.context, { content });
}

function ReadOnlyText({ document }: { document: Ref<ContentDocument | null> }) {
  const { surface } = usePalette();
  const text = useReactive(() => document.value?.shownText ?? '');
  return (
    <ScrollView style={[styles.readOnly, { backgroundColor: surface }]}>
      <ContentViewer content={text} />
    </ScrollView>
  );
}

interface SendButtonProps {
  form: AppForm;
  document: Ref<ContentDocument | null>;
  editor: ContentEditorController;
}

function SendButton({ form, document, editor }: SendButtonProps) {
  const screen = useValueScope(ChatRoomScope);
  const route = useRoute();
  const { anchor, tell } = useTooltip();
  // Each letter makes another document, and hardly any another button.
  const isEmpty = useComputed(() => !document.value?.hasContent);
  const { obstacle, isEditing, isSaving } = useReactive(() => ({
    obstacle: obstacleOf(form, screen),
    isEditing: screen.editedMessage.value !== null,
    // Anything else has gone at once.
    isSaving: form.submitting.value && (screen.editedMessage.value !== null || form.isUnderWay),
  }));
  // A change may still be on its way after it was canceled.
  const isBusy = useHeld(useRefValue(form.submitting), SOON_MS) || isSaving;
  const isIdle = isEmpty || isBusy;
  const send = async () => {
    if (obstacle) return tell(obstacle);
    // While the text waits for its picture it is out of reach, and loses the focus.
    const isInterrupted = editor.isInUse && form.isUnderWay;
    const sent = form.submit();
    editor.goOnWriting();
    await sent;
    const isInFront = rootNavigator.current === route && screen.panel.peek() === null;
    if (isInterrupted && isInFront) editor.focus();
  };
  return (
    <View ref={anchor} {...keepsFocus}>
      <AppButton
        icon={isEditing ? 'check' : 'share-airplane'}
        iconSize={20}
        variant={isEmpty || obstacle ? undefined : 'solid'}
        primary
        shape="circle"
        accessibilityLabel={isEditing ? 'Save message' : 'Send message'}
        disabled={isEmpty}
        loading={isBusy}
        loadingType="circleProgress"
        onPress={() => void send()}
        style={[styles.send, obstacle !== null && styles.faint, isIdle && styles.untouched]}
      />
    </View>
  );
}

/** Why nothing can be sent now. */
function obstacleOf(form: AppForm, screen: ChatRoomScreenState): string | null {
  if (form.hasErrors) return 'Your message is too long.';
  if (screen.sendCooldown.isRunning) return 'Slowmode is enabled for this room.';
  return screen.channel ? null : 'Reconnecting to chat...';
}

const styles = StyleSheet.create({
  column: { paddingHorizontal: space.md, paddingBottom: space.sm, paddingTop: space.xs },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: space.md },
  input: { flex: 1 },
  hidden: { display: 'none' },
  readOnly: { flex: 1, minHeight: 48, maxHeight: 72, padding: space.sm, borderRadius: radius.sm },
  send: { width: 48, height: 48, borderRadius: 24, marginBottom: 1.5 },
  faint: { opacity: 0.5 },
  // Browsers tell nobody of a press on a disabled button, and the text would lose its focus.
  untouched: { pointerEvents: 'none' },
});
