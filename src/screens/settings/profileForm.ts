import { ErrorControllerIssue } from '@/core/errors';
import { PayloadError } from '@/core/failures';
import type { JsonMap } from '@/core/jsonTypes';
import { User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { AppForm, type AppFormOptions } from '@/ui/forms/AppForm';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';

export const BIO_LOCKED = "You cannot edit your bio. It's been flagged as spam.";
export const PROFILE_PATH = '/web/dash/profile/save';

interface ProfileFormOptions extends Pick<AppFormOptions, 'onSubmitError'> {
  /** Fills the fields with what is saved. */
  fill: (user: User, payload: JsonMap) => void;
  onSaved?: () => void;
  /** The message after the changes are saved. */
  savedMessage?: string;
}

/** All pages about the profile load from one address and save there, each its own fields. */
export const profileForm = ({
  fill,
  savedMessage,
  onSaved,
  onSubmitError = () => showGrowlSnackbar('error'),
}: ProfileFormOptions): AppForm =>
  new AppForm({
    loadUrl: PROFILE_PATH,
    submitUrl: PROFILE_PATH,
    onLoad: (payload) => {
      if (!currentUserRef.peek()) throw ErrorControllerIssue.notFound;
      const user = User.registerNullable(payload.user);
      // Fields that nobody filled would be saved over what the site holds.
      if (!user) throw new PayloadError('The answer told nothing of the user.');
      fill(user.peek(), payload);
    },
    onSubmitSuccess: ({ user }) => {
      User.registerNullable(user);
      onSaved?.();
      if (savedMessage) showGrowlSnackbar('success', { message: savedMessage });
    },
    onSubmitError,
  });
