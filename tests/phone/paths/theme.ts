import { drag, findText, goBack, isGone, openPage, site, tap } from '../phone';
import { putBackProfile } from '../putBack';

export const paths = {
  async 'a member mixes a colour, and wears it'() {
    putBackProfile();
    await openPage(() => require('@/pages/settings').openThemeSettingsPage());
    await tap('Theme');
    await tap('Custom');
    await drag('Hue');
    await tap('Select');
    await isGone('Hue');
    await tap('Save');
    await findText('Successfully updated your theme.');
    expect(site.site.world.users.get(1)?.theme).toMatchObject({ custom: '00fffd' });
    await goBack();
    await isGone('Theme');
  },
};
