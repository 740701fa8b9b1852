import { useState } from 'react';
import { ContentEditorController } from '@/content/editor/ContentEditorController';
import { FormContentField } from '@/content/editor/FormContentField';
import { FormPageLayout } from '@/content/editor/FormPageLayout';
import { currentUserRef } from '@/models/currentUser';
import { illustrations } from '@/ui/assets/illustrations';
import { BackButton } from '@/ui/button/BackButton';
import { RemoveMenu } from '@/ui/button/RemoveMenu';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { useForm } from '@/ui/forms/useForm';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';
import { emptyBio, hasBio, makeBioForm } from './bioForm';
import { BIO_LOCKED } from './profileForm';

/** The form for the signed-in user's bio. */
export function BioScreen() {
  const [editor] = useState(() => new ContentEditorController());
  const { form, field, isLocked } = useForm(() => makeBioForm(editor));
  const wasLocked = useRefValue(isLocked);
  const id = useReactive(() => currentUserRef.value?.value.id);
  const canRemove = useReactive(hasBio) && !wasLocked;
  const remove = () => {
    editor.giveUpUploads();
    field.setValue(emptyBio());
    void form.submit();
  };
  return (
    <PageFrame
      title="Edit Bio"
      leading={<BackButton closes />}
      actions={
        <>
          <AppFormSubmitButton form={form} label="Save" />
          {canRemove && (
            <RemoveMenu
              label="Remove Bio"
              question="Are you sure you want to remove your bio?"
              onRemove={remove}
            />
          )}
        </>
      }
    >
      <AppFormScaffold form={form}>
        {id === undefined ? (
          <EmptyState
            illustration={illustrations.extremeSadness}
            message="You need to be logged in to access this."
          />
        ) : wasLocked && !form.dirty.peek() ? (
          <EmptyState illustration={illustrations.extremeSadness} message={BIO_LOCKED} />
        ) : (
          <FormPageLayout
            controller={editor}
            modelData={{ id, data: { kind: 'resource', type: 'User', id } }}
          >
            {/* The page stays after a save, with what was typed meanwhile. */}
            <FormContentField
              field={field}
              placeholder="Tell us all about yourself!"
              fill
              isLocked={false}
            />
          </FormPageLayout>
        )}
      </AppFormScaffold>
    </PageFrame>
  );
}
