/*
 * Fills the content editor with a long generated article, so that typing can be tried in a
 * document of realistic weight. The sample is built once when the module loads, and the screen
 * turns it into a document when its form is made. Nothing is loaded or stored: the submit handler
 * is empty, so edits last only as long as the screen.
 */
import { useState } from 'react';
import { ContentDocument } from '@/content/document/ContentDocument';
import { capabilityTypes, editorTextsFor } from '@/content/document/vocabulary';
import { ContentEditorController } from '@/content/editor/ContentEditorController';
import { FormContentField } from '@/content/editor/FormContentField';
import { FormPageLayout } from '@/content/editor/FormPageLayout';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { useForm } from '@/ui/forms/useForm';
import { PageFrame } from '@/ui/layout/PageFrame';
import { block, documentOf, paragraph, strong, text } from './contentSamples';

/**
 * Each part is a heading, three paragraphs and a picture, five blocks in all, so the article has
 * 100 blocks.
 */
const PARTS = 20;

/** About a thousand letters and a picture. */
const partOf = (number: number) => [
  block('heading', [text(`Night ${number + 1}`)], { level: 2 }),
  ...Array.from({ length: 3 }, (_, i) =>
    paragraph(
      `The lamp went out again at ${i + 1} o'clock, and ${number + 2} gulls sat where the light had been. `,
      text('Nobody had told them to.', strong),
      ' I wrote down what each of them did, because the wind had taken the last of the good ideas and left me with these. One of them looked at the switch for a while. Another one looked at me, and that was worse than the dark.',
    ),
  ),
  block('mediaItem', [], { id: 900001 + number, width: 1280, height: 800 }),
];

/**
 * Each part is a list of blocks, so the parts are flattened into one list. They count from 0: the
 * first is "Night 1" with 2 gulls and media id 900001, the last "Night 20" with 21 gulls and
 * 900020.
 */
const article = documentOf(Array.from({ length: PARTS }, (_, i) => partOf(i)).flat());
const { title, placeholder } = editorTextsFor('emberlit-post-article');
/**
 * Made outside the component, so the layout gets the same object on every render.
 */
const args = { id: null, data: { kind: 'resource', type: 'Emberlit_Post', id: 1 } } as const;

/** A long article to write on; what its typing costs is measured here. */
export function ArticleScreen() {
  // The capabilities are handed over right here, as this form has no load step that could bring
  // them.
  const [editor] = useState(() => new ContentEditorController(capabilityTypes));
  // The form and its field are made together in the factory, so the document is parsed there and
  // not in the body of each render, which would add to the very cost being measured.
  const { form, field } = useForm(() => {
    const form = new AppForm({ onSubmit: () => {} });
    const initialValue = ContentDocument.fromJson(article);
    return { form, field: form.field<ContentDocument>('article', { initialValue }) };
  });
  return (
    <PageFrame title={title} actions={<AppFormSubmitButton form={form} label="Save" />}>
      <AppFormScaffold form={form}>
        <FormPageLayout controller={editor} modelData={args}>
          <FormContentField field={field} placeholder={placeholder} fill />
        </FormPageLayout>
      </AppFormScaffold>
    </PageFrame>
  );
}
