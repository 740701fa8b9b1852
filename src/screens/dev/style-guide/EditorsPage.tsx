/*
 * Puts a working editor on the page for each sample, with a small form around it and a viewer
 * underneath. Typing changes the form's field; a submit turns the field's document into JSON text,
 * and that text is what the viewer draws. Nothing leaves the screen, as the saved text lives in
 * the component's state. The button on top opens the article editor as a page of its own.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ContentDocument } from '@/content/document/ContentDocument';
import {
  type ContentCapabilities,
  type ContentContext,
  capabilityTypes,
  defaultCapabilities,
} from '@/content/document/vocabulary';
import { ContentEditorController } from '@/content/editor/ContentEditorController';
import { FormContentField } from '@/content/editor/FormContentField';
import { FormPageLayout } from '@/content/editor/FormPageLayout';
import { ContentViewer } from '@/content/viewer/ContentViewer';
import { openStyleGuideArticlePage } from '@/pages/developer';
import { AppButton } from '@/ui/button/AppButton';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { useForm } from '@/ui/forms/useForm';
import { maxContentLengthValidator } from '@/ui/forms/validators';
import { space } from '@/ui/theme/spacing';
import { documentOf, paragraph, strong, text } from './contentSamples';
import { GuideSection } from './GuideSection';

interface Sample {
  context: ContentContext;
  placeholder: string;
  /**
   * Left out, the editor gets defaultCapabilities.
   */
  capabilities?: ContentCapabilities;
  /**
   * JSON text of a document, used both as the first value of the editor and as the first saved
   * text.
   */
  content?: string;
  maxHeight?: number;
}

/**
 * The context is the React key of a section, so two samples can't share one.
 */
const samples: Sample[] = [
  { context: 'chat-message', placeholder: 'Send a message...', maxHeight: 120 },
  { context: 'user-comment', placeholder: 'Write a shout...' },
  {
    context: 'emberlit-post-article',
    placeholder: 'Write your article here...',
    capabilities: capabilityTypes,
    content: documentOf([
      paragraph('Every torch is ', text('a tiny state machine', strong), ' with feelings.'),
    ]),
  },
];

/** An editor for each kind of text, with what a reader gets of it once it is saved. */
export const EditorsPage = () => (
  <>
    <AppButton label="A whole page" variant="outline" onPress={openStyleGuideArticlePage} />
    {samples.map((sample) => (
      <GuideSection key={sample.context} title={sample.context}>
        <SampleEditor {...sample} />
      </GuideSection>
    ))}
  </>
);

const args = { id: null, data: { kind: 'resource', type: 'User', id: 1 } } as const;

function SampleEditor({ context, placeholder, capabilities, content, maxHeight }: Sample) {
  // The controller is made on the first render and kept, as a new one on a later render would not
  // be the one the field has been working with.
  const [editor] = useState(() => new ContentEditorController(capabilities ?? defaultCapabilities));
  // The article starts with its content already shown below, while the other two show no viewer
  // until their first save.
  const [saved, setSaved] = useState(content);
  const { form, field } = useForm(() => {
    const form = new AppForm({
      confirmDiscard: false,
      // The field is declared further down, which works because this runs on submit, long after it
      // was set. Reading it while the form is being built would throw. An empty field yields
      // undefined, which hides the viewer again.
      onSubmit: () => setSaved(field.value.peek()?.toJsonText()),
    });
    const field = form.field<ContentDocument>('content', {
      initialValue: content ? ContentDocument.fromJson(content) : new ContentDocument(context),
      validators: [maxContentLengthValidator(1000)],
    });
    return { form, field };
  });
  return (
    <FormPageLayout controller={editor} modelData={args}>
      <View style={styles.sample}>
        <FormContentField field={field} placeholder={placeholder} maxHeight={maxHeight} />
        <AppFormSubmitButton form={form} label="Save" showWhenClean />
        {saved !== undefined && (
          <View role="article">
            <ContentViewer content={saved} />
          </View>
        )}
      </View>
    </FormPageLayout>
  );
}

const styles = StyleSheet.create({ sample: { gap: space.md } });
