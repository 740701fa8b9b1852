import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ContentDocument } from '@/content/document/ContentDocument';
import { editorTextsFor } from '@/content/document/vocabulary';
import type {
  ContentEditorController,
  ContentEditorPageArgs,
} from '@/content/editor/ContentEditorController';
import { ContentEditorFormField } from '@/content/editor/ContentEditorFormField';
import { FormPageLayout } from '@/content/editor/FormPageLayout';
import { Ref } from '@/core/ref';
import { useCloser } from '@/routes/back';
import { AppButton } from '@/ui/button/AppButton';
import { RemoveMenu } from '@/ui/button/RemoveMenu';
import type { FormField } from '@/ui/forms/FormField';
import { useDiscardQuestion } from '@/ui/forms/useDiscardQuestion';
import { tooLong } from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { HpMeter } from '@/ui/text/HpMeter';
import { useSpokenText } from '@/ui/text/useSpokenText';
import { space } from '@/ui/theme/spacing';

interface ContentEditorScreenProps {
  field: FormField<ContentDocument>;
  editor: ContentEditorController;
  modelData: ContentEditorPageArgs;
  limit: number;
}

/** A page that is all text. The field gets it when it is saved, and keeps its own until then. */
export function ContentEditorScreen(props: ContentEditorScreenProps) {
  const { field, editor, modelData, limit } = props;
  const [saved] = useState(() => field.value.peek() as ContentDocument);
  const [working] = useState(() => new Ref<ContentDocument | null>(saved));
  const [isSaving, setSaving] = useState(false);
  const close = useCloser();
  const texts = editorTextsFor(saved.context);
  const isChanged = () => differ(saved, working.value ?? saved);
  const showsSave = useReactive(isChanged);
  useDiscardQuestion({
    applies: () => editor.isUnderWay || differ(saved, working.peek() ?? saved),
  });
  useEffect(() => {
    field.draft = working;
    field.isTyped = true;
    return () => {
      field.draft = null;
      // What was saved has all its pictures.
      editor.giveUpUploads();
    };
  }, [field, working, editor]);

  const save = async () => {
    if (editor.isUnderWay) {
      showGrowlSnackbar('error', { message: 'You must wait for uploads to finish.' });
      return;
    }
    setSaving(true);
    await editor.readLatest();
    field.edit(working.peek());
    close();
  };
  const remove = () => {
    field.edit(new ContentDocument(saved.context));
    close();
  };
  return (
    <PageFrame
      title={texts.title}
      actions={
        <>
          {showsSave && (
            <AppButton
              label="Save"
              variant="solid"
              primary
              loading={isSaving}
              onPress={() => void save()}
            />
          )}
          <RemoveMenu label={texts.clear} question="Are you sure?" onRemove={remove} />
        </>
      }
    >
      <FormPageLayout controller={editor} modelData={modelData}>
        <View style={styles.text}>
          <ContentEditorFormField
            document={working}
            onChanged={(text) => working.set(text)}
            placeholder={texts.placeholder}
          />
          <RoomLeft text={working} limit={limit} />
        </View>
      </FormPageLayout>
    </PageFrame>
  );
}

/** Says how much room is left, once a text comes near the limit. */
function RoomLeft({ text, limit }: { text: Ref<ContentDocument | null>; limit: number }) {
  const used = useReactive(() => (text.value?.contentLength ?? 1) - 1);
  useSpokenText(used > limit ? tooLong(limit) : undefined);
  if (used < limit * 0.9) return null;
  return (
    <View style={styles.room}>
      {used > limit && (
        <AppText variant="bodySmall" color="notice" role="alert">
          {tooLong(limit)}
        </AppText>
      )}
      <HpMeter used={used} limit={limit} />
    </View>
  );
}

/** Two texts without a word are the same, whatever was typed and deleted in them. */
function differ(saved: ContentDocument, working: ContentDocument): boolean {
  if (saved === working || (!saved.hasContent && !working.hasContent)) return false;
  return saved.toJsonText() !== working.toJsonText();
}

const styles = StyleSheet.create({
  text: { flex: 1, padding: space.md },
  room: { gap: space.xs, paddingTop: space.sm },
});
