import { find, findText, openPage, site, tap, write } from '../phone';

export const paths = {
  async 'a member writes about themselves, and the last word is saved'() {
    await openPage(() => require('@/pages/settings').openBioEditorPage());
    await write('I draw frogs.');
    await tap('Save');
    await findText('Your bio was successfully updated.');
    expect(JSON.stringify(site.site.world.users.get(1)?.bio)).toContain('I draw frogs.');
    await tap('Close');
    await find(/^Open menu/);
  },
};
