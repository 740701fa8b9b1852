/*
 * Edits a community's description as a rich content document, loading from and saving to the same
 * address. The load brings the current community, the length limit and the editor's capabilities,
 * and onLoad passes each to the place that uses it. The form and the editor controller are made
 * once per mounted screen and share that loaded state.
 */
import { useState } from 'react';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { ContentDocument } from '@/content/document/ContentDocument';
import { capabilitiesFromList } from '@/content/document/vocabulary';
import { ContentEditorController } from '@/content/editor/ContentEditorController';
import { FormContentField } from '@/content/editor/FormContentField';
import { FormPageLayout } from '@/content/editor/FormPageLayout';
import { apiPath } from '@/core/api';
import { getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { Community } from '@/models';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { useForm } from '@/ui/forms/useForm';
import { maxContentLengthValidator } from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';

/** The form for a community's description. */
export function CommunityDescriptionScreen({ community }: { community: Ref<Community> }) {
  const [editor] = useState(() => new ContentEditorController());
  const { form, field } = useForm(() => makeDescriptionForm(community, editor));
  const { id } = community.peek();
  return (
    <CommunityPageFrame
      community={community}
      title="Edit Description"
      actions={<AppFormSubmitButton form={form} label="Save" />}
    >
      <AppFormScaffold form={form}>
        <FormPageLayout
          controller={editor}
          modelData={{ id, data: { kind: 'resource', type: 'Community', id } }}
        >
          <FormContentField field={field} placeholder="Enter some content..." fill />
        </FormPageLayout>
      </AppFormScaffold>
    </CommunityPageFrame>
  );
}

function makeDescriptionForm(community: Ref<Community>, editor: ContentEditorController) {
  const url = apiPath`/web/dash/communities/description/save/${community.peek().id}`;
  // No limit applies until the load has brought one. The validator below reads this variable anew
  // on each run. Built once with maxContentLengthValidator(limit), it would stay at infinity for
  // good.
  let limit = Number.POSITIVE_INFINITY;
  const form = new AppForm({
    loadUrl: url,
    submitUrl: url,
    popOnSuccess: true,
    // The community is registered first because descriptionOf then peeks at its ref, so the field
    // can take up the description that came with the load. field is declared further down, which
    // works because this callback runs after makeDescriptionForm has gone on to set it.
    onLoad: (payload) => {
      Community.registerNullable(payload.community);
      // A missing limit, or one that is not an integer, leaves the earlier value in force.
      limit = getIfType(payload.lengthLimit, payloadTypes.int) ?? limit;
      editor.capabilities.set(capabilitiesFromList(getPayloadList(payload.contentCapabilities)));
      field.load(descriptionOf(community));
    },
    onSubmitSuccess: (payload) => {
      Community.registerNullable(payload.community);
      showGrowlSnackbar('success', { message: 'Successfully edited Community description' });
    },
  });
  const field = form.field<ContentDocument>('description_content', {
    initialValue: descriptionOf(community),
    optional: true,
    validators: [(document) => maxContentLengthValidator(limit)(document)],
    // An absent document stays undefined and is not turned into text, which fits the field being
    // optional.
    encode: (document) => document?.toJsonText(),
  });
  return { form, field };
}

/**
 * A community without a description gets a new, empty document, so the editor has one to work on
 * from the start.
 */
function descriptionOf(community: Ref<Community>): ContentDocument {
  const { descriptionContent } = community.peek();
  return descriptionContent
    ? ContentDocument.fromJson(descriptionContent)
    : new ContentDocument('community-description');
}
