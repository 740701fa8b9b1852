import { find, findText, goBack, isGone, openPage, site, submit, tap, type, write } from '../phone';
import { putBackProfile, removeComments } from '../putBack';

export const paths = {
  async 'a member writes about themselves, and the last word is saved'() {
    putBackProfile();
    await openPage(() => require('@/pages/settings').openBioEditorPage());
    await write('I draw frogs.');
    await tap('Save');
    await findText('Your bio was successfully updated.');
    expect(JSON.stringify(site.site.world.users.get(1)?.bio)).toContain('I draw frogs.');
    await tap('Close');
    await find(/^Open menu/);
  },

  async 'a GIF is looked for, and comes into a comment'() {
    removeComments('Look:');
    await tap(/^Comments/);
    await tap(/^Leave a comment/);
    await write('Look:');
    await tap('Add a GIF');
    await type('Search Tenor...', 'frog');
    await submit('Search Tenor...');
    await tap(/^GIF/);
    await isGone('Search Tenor...');
    await tap('Post');
    await find('GIF');
    await goBack();
    await isGone(/^Leave a comment/);
  },
};
