/*
 * Defines the routes of the settings pages and a function to open each. Nearly all of them work on
 * the signed-in user and need no arguments, so they share one way of making an address. Blocking a
 * user is different: it takes a user and a callback, and has no address functions.
 */
import type { Ref } from '@/core/ref';
import type { User, UserBlock } from '@/models';
import { defineRoute } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';

/**
 * An empty set of parameters is enough for a page without arguments: its name alone says which
 * page to bring back. A route that takes arguments must not use this, as they would be dropped
 * from the address without notice.
 */
const reloadable = { toAddress: () => ({}) };

export const settingsRoute = defineRoute('settings', reloadable);
export const openSettingsPage = () => pushRoute(settingsRoute);

export const profileSettingsRoute = defineRoute('settings/profile', reloadable);
export const openProfileSettingsPage = () => pushRoute(profileSettingsRoute);

export const bioEditorRoute = defineRoute('settings/profile/do-bio', reloadable);
export const openBioEditorPage = () => pushRoute(bioEditorRoute);

export const profileHeaderRoute = defineRoute('settings/profile/header', reloadable);
export const openProfileHeaderPage = () => pushRoute(profileHeaderRoute);

export const avatarFrameRoute = defineRoute('settings/profile/avatar-frame', reloadable);
export const openAvatarFramePage = () => pushRoute(avatarFrameRoute);

export const emailPreferencesRoute = defineRoute('settings/email-preferences', reloadable);
export const openEmailPreferencesPage = () => pushRoute(emailPreferencesRoute);

export const notificationPreferencesRoute = defineRoute(
  'settings/notification-preferences',
  reloadable,
);
export const openNotificationPreferencesPage = () => pushRoute(notificationPreferencesRoute);

export const systemPreferencesRoute = defineRoute('settings/system-preferences', reloadable);
export const openSystemPreferencesPage = () => pushRoute(systemPreferencesRoute);

export const privacySettingsRoute = defineRoute('settings/privacy', reloadable);
export const openPrivacySettingsPage = () => pushRoute(privacySettingsRoute);

export const passwordRoute = defineRoute('settings/do-password', reloadable);
export const openPasswordPage = () => pushRoute(passwordRoute);

export const blockedUsersRoute = defineRoute('settings/blocks', reloadable);
export const openBlockedUsersSettings = () => pushRoute(blockedUsersRoute);

export const themeSettingsRoute = defineRoute('settings/theme', reloadable);
export const openThemeSettingsPage = () => pushRoute(themeSettingsRoute);

/**
 * The user is required even when there is none, so that a caller decides on null knowingly.
 */
export interface BlockUserArgs {
  /** Without one the page asks for a username. */
  user: Ref<User> | null;
  /**
   * Optional: a caller that shows a list of blocks can add the new one from here, others leave it
   * out.
   */
  onBlocked?: (block: Ref<UserBlock>) => void;
}
/**
 * Goes without the shared address options, because a Ref and a callback cannot be written into an
 * address.
 */
export const blockUserRoute = defineRoute<BlockUserArgs>('settings/do-block');
export const openBlockUserPage = (args: BlockUserArgs) => pushRoute(blockUserRoute, args);

export const licensesRoute = defineRoute('settings/licenses', reloadable);
export const openLicensesPage = () => pushRoute(licensesRoute);

/**
 * Its name lies outside 'settings/', unlike the pages above, so anything that goes by that prefix
 * does not include it.
 */
export const removeAccountRoute = defineRoute('remove-account', reloadable);
export const openRemoveAccountPage = () => pushRoute(removeAccountRoute);
