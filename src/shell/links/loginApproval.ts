/*
 * Tells people how their answer to a login request went, as the query of the front page's link
 * states it. The query is turned into an outcome first; one with a title becomes a dialog that
 * offers to write to support, others become a growl. A query about something else shows nothing.
 */
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { openExternalLink } from '@/ui/links/openExternalLink';
import { supportEmail } from '@/ui/links/supportEmail';

const CONTACT = `If you did not do this, or blocked the login by mistake, contact us at [${supportEmail}] right away. Your account may be compromised.`;

interface ApprovalOutcome {
  message: string;
  /**
   * Picks the kind of growl, and has no effect beside a title.
   */
  failed?: boolean;
  /** The account may be in danger: asks whether to write to the site. */
  title?: string;
}

/** The result of asking whether a login on another device is fine. */
function loginApprovalOutcome(query: URLSearchParams): ApprovalOutcome | null {
  const intent = query.get('intent') ?? '';
  const rejectError = query.get('reject_login_error');
  // These two errors count whatever the intent is, even without one.
  if (rejectError === 'expired')
    return { message: 'This login request has expired.', failed: true };
  if (rejectError === 'already-approved') {
    const title = "The device you're logging in from has already been approved.";
    return { message: CONTACT, title };
  }
  // An error not named above ends here as a general failure.
  if (intent.startsWith('reject')) {
    return rejectError
      ? { message: 'The login request could not be rejected.', failed: true }
      : { message: 'Login request rejected.' };
  }
  const approveError = query.get('approve_login_error');
  if (approveError === 'expired') {
    return { message: 'This login attempt has expired. Try logging in again.', failed: true };
  }
  if (approveError === 'already-rejected') {
    return { message: CONTACT, title: "The device you're logging in from has been blocked." };
  }
  // `approve_login` passes, while a query without such an intent gives null.
  if (!intent.startsWith('approve')) return null;
  return approveError
    ? { message: 'The login request could not be approved.', failed: true }
    : { message: 'Login request approved.' };
}

export async function tellLoginApproval(query: URLSearchParams): Promise<void> {
  const outcome = loginApprovalOutcome(query);
  if (!outcome) return;
  const { message, failed, title } = outcome;
  if (!title) {
    showGrowlSnackbar(failed ? 'error' : 'success', { message });
    return;
  }
  const understood = await showConfirmDialog({
    type: 'custom',
    title,
    message,
    confirmLabel: 'OK',
    cancelLabel: 'SEND EMAIL',
    capitalizeLabels: false,
  });
  // Only an explicit `false` starts the mail; null or undefined would not.
  if (understood === false) await openExternalLink(`mailto:${supportEmail}`, { confirm: false });
}
