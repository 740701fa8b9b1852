import { find, findText, goBack, openPage, tap } from '../phone';

export const paths = {
  async 'a member chooses what the app does by itself, and who may notify'() {
    await openPage(() => require('@/pages/settings').openSystemPreferencesPage());
    await tap('Autoplay videos');
    await tap('Autoplay videos');
    await goBack();
    await openPage(() => require('@/pages/settings').openNotificationPreferencesPage());
    // Android sorts notifications by itself; elsewhere the site's switches are shown.
    await findText(/^(You can decide which|Chat messages)/);
    await goBack();
    await find(/^Open menu/);
  },
};
