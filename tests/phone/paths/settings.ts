import { find, findText, goBack, tap, type } from '../phone';
import { putBackProfile } from '../putBack';

export const paths = {
  async 'a member changes what others see of them'() {
    putBackProfile();
    await tap(/^Open menu/);
    await tap('Settings');
    await tap('Profile');
    await type('Display Name', 'Robin of the Reeds');
    await tap('Save');
    await findText('Successfully updated account details.');
    await goBack();

    await tap('Theme');
    await tap('Theme');
    await tap('Bubblegum');
    await tap('Select');
    await tap('Save');
    await findText('Successfully updated your theme.');
    await goBack();

    await tap('Privacy');
    await tap('No one');
    await tap('Save');
    await findText('Successfully updated your privacy settings.');
    await goBack();
    await goBack();
    await find(/^Quests/);
    await goBack();
    await find(/^Open menu/);
  },
};
