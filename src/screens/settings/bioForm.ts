/*
 * Builds the form that edits the user's bio and tells whether there is a bio at all. A load brings
 * the document along with the lock, the length limit and the capabilities for the editor, and a
 * refused save can set the lock too.
 */
import { ContentDocument } from '@/content/document/ContentDocument';
import { capabilitiesFromList } from '@/content/document/vocabulary';
import type { ContentEditorController } from '@/content/editor/ContentEditorController';
import { getIfType, getPayloadMap, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { currentUserRef } from '@/models/currentUser';
import { maxContentLengthValidator } from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { BIO_LOCKED, profileForm } from './profileForm';

/**
 * Holds until a payload names an integer limit.
 */
const USUAL_LIMIT = 5000;

export const emptyBio = () => new ContentDocument('user-bio');

/** The form for the signed-in user's bio, which the site can lock. */
export function makeBioForm(editor: ContentEditorController) {
  const isLocked = new Ref(false);
  let limit = USUAL_LIMIT;
  const form = profileForm({
    savedMessage: 'Your bio was successfully updated.',
    fill: ({ bioContent }, payload) => {
      isLocked.set(payload.isBioLocked === true);
      limit = getIfType(payload.bioLengthLimit, payloadTypes.int) ?? limit;
      const { contentCapabilities } = payload;
      if (Array.isArray(contentCapabilities)) {
        // Set before the document is loaded, so the editor already knows what it may contain.
        editor.capabilities.set(capabilitiesFromList(contentCapabilities));
      }
      field.load(bioContent ? ContentDocument.fromJson(bioContent) : emptyBio());
    },
    onSubmitError: ({ errors }) => {
      // The lock can come about after the page was loaded, so a refusal for that reason also
      // updates isLocked.
      const wasLocked = getPayloadMap(errors)['bio-locked'] === true;
      if (wasLocked) isLocked.set(true);
      showGrowlSnackbar('error', { message: wasLocked ? BIO_LOCKED : undefined });
    },
  });
  // The validator is made at each check because limit can change on load. Made once, it would
  // still enforce 5000 after the site had named 8000.
  const field = form.field<ContentDocument>('bio_content', {
    initialValue: emptyBio(),
    optional: true,
    validators: [(document) => maxContentLengthValidator(limit)(document)],
    encode: (document) => document?.toJsonText(),
  });
  return { form, field, isLocked };
}

/** Whether the signed-in user says anything. */
export function hasBio(): boolean {
  // Read through .value, so a reactive caller is told of changes. A missing or empty bio gives
  // false without being parsed.
  const text = currentUserRef.value?.value.bioContent;
  return Boolean(text) && ContentDocument.fromJson(text ?? '').hasContent;
}
