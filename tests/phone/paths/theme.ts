import { choose, drag, findText, goBack, isGone, openPage, site, tap } from '../phone';
import { putBackProfile } from '../putBack';

export const paths = {
  async 'a member mixes a color, and wears it'() {
    putBackProfile();
    await openPage(() => require('@/pages/settings').openThemeSettingsPage());
    await tap('Theme');
    await tap('Custom');
    await drag('Hue');
    await choose('Shade', 'Less saturation');
    await tap('Select');
    await isGone('Hue');
    await tap('Save');
    await findText('Successfully updated your theme.');
    expect(site.site.world.users.get(1)?.theme).toMatchObject({ custom: '0dfffd' });
    await goBack();
    await isGone('Theme');
  },
};
