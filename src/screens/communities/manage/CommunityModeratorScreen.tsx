/*
 * Shows one form that serves two cases: with a collaborator it edits the role that person holds,
 * without one it invites somebody by username. The form is made once from the page's arguments,
 * and a successful save passes the registered collaborator to `onSaved`. Removal takes a separate
 * path, from the options button through an action sheet and a confirm dialog to the server call,
 * and ends in `onRemoved`. The screen changes no list of its own, so the page that opened it has
 * to take both results in.
 */
import { StyleSheet } from 'react-native';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { apiPath } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import type { JsonMap } from '@/core/jsonTypes';
import { getPayloadMap } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { Collaborator } from '@/models';
import type { ModeratorArgs } from '@/pages/communities';
import { useCloser } from '@/routes/back';
import { endCollaboration } from '@/services/collaborators/collaboration';
import { MoreOptionsButton } from '@/ui/button/MoreOptionsButton';
import { closingFirst, showActionItemsSheet } from '@/ui/dialogs/showActionItemsSheet';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { FormScroller } from '@/ui/forms/FormScroller';
import { CollaboratorRoleInput, CollaboratorUserInput } from '@/ui/forms/permissionInputs';
import { useForm } from '@/ui/forms/useForm';
import { hyphenUnderscorePattern, patternValidator } from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { space } from '@/ui/theme/spacing';

/** Invites somebody to help run a community, or changes what a helper may do. */
export function CommunityModeratorScreen(args: ModeratorArgs) {
  const { community, collaborator, onRemoved } = args;
  const { form, username, role } = useForm(() => makeModeratorForm(args));
  const close = useCloser();
  // Nothing is sent unless the dialog is confirmed. The callback, the success message and the
  // closing wait for the server call, so if that rejects, the caller keeps its entry and this
  // screen stays open.
  const remove = async (removed: Ref<Collaborator>) => {
    const message = 'Are you sure you want to remove this user as a moderator?';
    if (!(await showConfirmDialog({ message }))) return;
    await endCollaboration(removed.peek());
    onRemoved(removed);
    showGrowlSnackbar('success', { message: 'Successfully removed community moderator.' });
    close();
  };
  return (
    <CommunityPageFrame
      community={community}
      title={`${collaborator ? 'Modify' : 'Invite'} Collaborator`}
      actions={
        <>
          <AppFormSubmitButton form={form} label="Save" />
          {collaborator && (
            <MoreOptionsButton onPress={() => offerRemoval(() => remove(collaborator))} />
          )}
        </>
      }
    >
      <AppFormScaffold form={form}>
        <FormScroller contentContainerStyle={styles.column}>
          <CollaboratorUserInput field={username} />
          <CollaboratorRoleInput field={role} />
        </FormScroller>
      </AppFormScaffold>
    </CommunityPageFrame>
  );
}

function makeModeratorForm({ community, collaborator, onSaved }: ModeratorArgs) {
  const { id } = community.peek();
  // Undefined for an invitation; the fields then start with an empty username and the role
  // 'collaborator'.
  const held = collaborator?.peek();
  const form = new AppForm({
    submitUrl: apiPath`/web/dash/communities/collaborators/invite/${id}`,
    popOnSuccess: true,
    // The form has fields for username and role only, so the kind of resource and its id are added
    // to the values here.
    onBeforeSubmit: (values) => {
      Object.assign(values, { resource: 'Community', resource_id: id });
      return true;
    },
    onSubmitSuccess: (payload) => {
      // The result can be null, and the throw below keeps `onSaved` from ever getting a missing
      // collaborator.
      const saved = Collaborator.registerNullableForResource(payload.collaborator);
      if (!saved) {
        throw new Error('Payload returned no collaborator, or an unsupported type.');
      }
      onSaved(saved);
    },
    onSubmitError: tellRefusal,
  });
  const username = form.field<string>('username', {
    trims: true,
    initialValue: held?.user.peek()?.username ?? '',
    validators: [patternValidator(hyphenUnderscorePattern)],
  });
  const role = form.field<string>('role', { initialValue: held?.role ?? 'collaborator' });
  return { form, username, role };
}

function tellRefusal(payload: JsonMap): void {
  // Just an exact `true` under `errors.username` selects the text about the username. For other
  // refusals the message is undefined, which leaves the wording to the snackbar.
  const isUnknown = getPayloadMap(payload.errors).username === true;
  showGrowlSnackbar('error', {
    message: isUnknown
      ? "We couldn't invite that user. Check the username and try again."
      : undefined,
  });
}

const offerRemoval = (remove: () => Promise<void>) =>
  void showActionItemsSheet(
    closingFirst([
      {
        label: 'Remove Moderator',
        icon: 'trash-can',
        // The sheet item starts the removal without waiting for it, so a rejection from the dialog
        // or the request has to be caught here to reach the user.
        onTap: () => void remove().catch((error) => showErrorGrowl(error)),
      },
    ]),
  );

const styles = StyleSheet.create({ column: { padding: space.md, gap: space.xl } });
