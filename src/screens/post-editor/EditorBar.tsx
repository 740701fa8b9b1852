import { AppButton } from '@/ui/button/AppButton';
import { BackButton } from '@/ui/button/BackButton';
import { ExplainedButton } from '@/ui/button/ExplainedButton';
import { PageBar } from '@/ui/layout/PageFrame';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import type { PostEditorController } from './PostEditorController';

interface EditorBarProps {
  editor: PostEditorController;
  isTyping: boolean;
}

/** The close button and the actions for the post, which are hidden while somebody types. */
export const EditorBar = ({ editor, isTyping }: EditorBarProps) => (
  <PageBar
    name={useRefValue(editor.wasPublished) ? 'Edit Post' : 'New Post'}
    leading={isTyping ? null : <BackButton closes />}
    actions={
      isTyping ? (
        <AppButton label="Done" variant="solid" primary onPress={() => editor.leadEditor.blur()} />
      ) : (
        <SaveButtons editor={editor} />
      )
    }
  />
);

function SaveButtons({ editor }: { editor: PostEditorController }) {
  const { form } = editor;
  const view = useReactive(() => ({
    isLoaded: form.loaded.value,
    isSaving: form.submitting.value,
    asDraft: editor.savingAsDraft.value,
    hasSomethingToSave: editor.hasSomethingToSave,
    obstacle: editor.obstacle,
    isScheduled: editor.scheduleField.value.value !== null,
    wasPublished: editor.wasPublished.value,
    isActive: editor.post.value.status === 'active',
  }));
  if (!view.isLoaded) return null;
  const { isSaving, asDraft, hasSomethingToSave, obstacle } = view;
  const canSave = hasSomethingToSave && obstacle === null && !isSaving;
  const label = view.isScheduled ? 'Schedule' : view.isActive ? 'Save' : 'Publish';
  return (
    <>
      {!view.wasPublished && !view.isScheduled && (
        <AppButton
          label="Save Draft"
          disabled={!canSave}
          loading={isSaving && asDraft}
          onPress={() => void editor.saveDraft()}
        />
      )}
      {hasSomethingToSave && (
        <ExplainedButton
          obstacle={obstacle}
          label={label}
          variant="solid"
          primary
          disabled={isSaving}
          loading={isSaving && !asDraft}
          onPress={() => void form.submit()}
        />
      )}
    </>
  );
}
