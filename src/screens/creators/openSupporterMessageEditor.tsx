/*
 * Opens a dialog in which a creator writes either thanks for one support or the template for
 * everybody, and resolves with the message model that the server sends back. Whether `action` is
 * given decides the submit address, the texts and the refusals; loading goes through the same
 * address in both cases. The form and the page layout share one editor controller: the form's load
 * handler sets the capabilities on it, and the layout edits with it. A successful submit closes
 * the dialog through `onDone`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ContentDocument, parseContent } from '@/content/document/ContentDocument';
import { capabilitiesFromList } from '@/content/document/vocabulary';
import { ContentEditorController } from '@/content/editor/ContentEditorController';
import { FormContentField } from '@/content/editor/FormContentField';
import { FormPageLayout } from '@/content/editor/FormPageLayout';
import { apiPath } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import type { JsonMap } from '@/core/jsonTypes';
import {
  checkPayloadSuccess,
  getIfType,
  getPayloadList,
  getPayloadMap,
  payloadTypes,
} from '@/core/payload';
import type { Ref } from '@/core/ref';
import { type SupporterActionModel, SupporterMessageModel } from '@/models';
import { requestBack } from '@/routes/back';
import { findThanks } from '@/services/creators/SupportersDashboard';
import { AppButton } from '@/ui/button/AppButton';
import { type CloseModal, showAppDialog } from '@/ui/dialogs/showAppDialog';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { useForm } from '@/ui/forms/useForm';
import { maxContentLengthValidator } from '@/ui/forms/validators';
import { useScreenSize } from '@/ui/layout/screenSize';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

type Message = Ref<SupporterMessageModel>;

interface MessageTask {
  /**
   * The support that the message is an answer to. Without it, the template for everybody is
   * written.
   */
  action?: Ref<SupporterActionModel>;
  /** The template as it is. */
  message?: Message | null;
}

/** Lets a creator write their thanks; resolves with what was sent or saved. */
export const openSupporterMessageEditor = (task: MessageTask): Promise<Message | undefined> =>
  showAppDialog<Message>((close) => <SupporterMessageEditor {...task} onDone={close} />, {
    // A tap beside it is the only way out while it can't be loaded. Otherwise unsaved changes are
    // asked about.
    dismissible: true,
    padding: space.md,
  });

/**
 * Loaded for both kinds of message, since the length limit and the content capabilities come from
 * here. Only the template is also submitted here.
 */
const SAVE_PATH = '/web/dash/creators/supporters/save-template';

function SupporterMessageEditor({
  onDone,
  ...task
}: MessageTask & { onDone: CloseModal<Message> }) {
  const { height } = useScreenSize();
  const { fgQuarter } = usePalette();
  // Made once for the life of the dialog, because the form's load handler keeps hold of this
  // object. With a new controller on each render, the loaded capabilities could land on one that
  // the layout no longer shows.
  const [editor] = useState(() => new ContentEditorController());
  const { form, field } = useForm(() => makeMessageForm(task, editor, onDone));
  const isTemplate = !task.action;
  // Half the screen, but no more than 360 and, through the style's minHeight, no less than 200: a
  // height of 600 gives 300, 1000 gives 360, and 350 would give 175 and so becomes 200.
  return (
    <View style={[styles.editor, { height: Math.min(height * 0.5, 360) }]}>
      <AppFormScaffold form={form}>
        <View style={[styles.box, { borderColor: fgQuarter }]}>
          <FormPageLayout
            controller={editor}
            modelData={{ id: task.message?.peek().id ?? null, data: { kind: 'supporterMessage' } }}
          >
            <FormContentField
              field={field}
              fill
              autoFocus
              placeholder={
                isTemplate
                  ? 'Create a generic message to send your recent supporters!'
                  : 'Thank this user with a custom message!'
              }
            />
          </FormPageLayout>
        </View>
        <View style={styles.buttons}>
          <AppButton label="Cancel" onPress={() => void requestBack()} />
          <AppFormSubmitButton
            form={form}
            label={isTemplate ? 'Save template' : 'Send message'}
            showWhenClean
          />
        </View>
      </AppFormScaffold>
    </View>
  );
}

/**
 * Ties the form, its one field and the closing of the dialog together. The field is declared after
 * the form, yet both close over the same `limit`, which is how a loaded value reaches the
 * validator.
 */
function makeMessageForm(
  { action, message }: MessageTask,
  editor: ContentEditorController,
  onDone: CloseModal<Message>,
) {
  // Stands until the load brings an integer `lengthLimit`, and stays if it brings none. The
  // validator below is wrapped in an arrow function so that it reads this variable at each run;
  // `maxContentLengthValidator(limit)` on its own would hold on to 300.
  let limit = 300;
  const form = new AppForm({
    loadUrl: SAVE_PATH,
    submitUrl: action
      ? apiPath`/web/dash/creators/supporters/send-message/${action.peek().id}`
      : SAVE_PATH,
    // The payload is checked before anything is taken from it, so the limit and the capabilities
    // are set only once that check has passed.
    onLoad: (payload) => {
      checkPayloadSuccess(payload);
      limit = getIfType(payload.lengthLimit, payloadTypes.int) ?? limit;
      editor.capabilities.set(capabilitiesFromList(getPayloadList(payload.contentCapabilities)));
    },
    // Only a support can have thanks to look up; for the template the answer is null.
    findAnswer: async () => (action ? findThanks(action.peek()) : null),
    // Nothing but a literal true counts, so a payload without `success` is treated as refused.
    isSuccess: ({ success }) => success === true,
    onSubmitError: (payload) => showErrorGrowl(null, { message: refusal(payload, !action) }),
    // The returned message is registered as a model before it is handed on. If the payload has
    // none, the dialog still closes, but without a result.
    onSubmitSuccess: (payload) => {
      const written = SupporterMessageModel.registerNullable(payload.message);
      if (written) onDone(written);
      else onDone();
    },
  });
  // Missing content is parsed as an empty text, and where parsing gives null an empty document of
  // the supporter kind takes its place, so the field starts with a document either way.
  const field = form.field<ContentDocument>('message_content', {
    // An emptied template stays one, without a text.
    initialValue:
      parseContent(message?.peek().content ?? '') ?? new ContentDocument('supporter-message'),
    optional: true,
    validators: [(document) => maxContentLengthValidator(limit)(document)],
    // A document without content is sent as null, not as the JSON of an empty document.
    encode: (document) => (document?.hasContent ? document.toJsonText() : null),
  });
  return { form, field };
}

/**
 * Picks the text for a refused submit. `sending` is looked at first and so wins when both flags
 * are set; only a literal true counts for either.
 */
function refusal({ errors }: JsonMap, isTemplate: boolean): string {
  const { sending, expired } = getPayloadMap(errors);
  if (sending === true) {
    return isTemplate
      ? "You can't save your template while there are still messages being sent."
      : 'You have an existing message being sent to this user.';
  }
  // Only thanks for one support can come too late. For a template this flag falls through to the
  // general text.
  if (expired === true && !isTemplate) {
    return "It's been too long since this user supported you to thank them.";
  }
  return 'Something went wrong';
}

const styles = StyleSheet.create({
  editor: { minHeight: 200 },
  box: { flex: 1, borderWidth: 1.5, borderRadius: radius.md, overflow: 'hidden' },
  buttons: {
    flexDirection: 'row',
    justifyContent: 'flex-end',
    gap: space.sm,
    paddingTop: space.md,
  },
});
