import { find, findText, goBack, isGone, openLink, openPage, site, tap, type } from '../phone';

export const paths = {
  async 'a link opens a channel; its community is joined, left and read about'() {
    await openLink('/c/frogs/more_frogs');
    await find('More frogs');
    await find(/^(Join|Joined, leave) FROGS$/);
    await tap(/^(Join|Joined, leave) FROGS$/);
    await tap('Frontpage');
    await tap('About');
    await findText('Moderators');
    await goBack();
    await goBack();
    await isGone('More frogs');
  },

  async 'a member founds a community, gives it a channel, and opens that'() {
    const { communities } = site.site.world;
    for (const { id, name } of communities.values())
      if (name === 'Tiny Boats') communities.delete(id);
    await openPage(() => require('@/pages/communities').openCommunityCreationPage());
    await type('Name', 'Tiny Boats');
    await type('URL Path', 'tiny-boats');
    await tap('Save');
    await findText('Community Details');
    await goBack();
    await tap('Channels');
    await tap('Add a channel');
    await type('Channel Title', 'rowing');
    await tap('Save');
    await find('rowing');
    await goBack();
    await goBack();
    await tap('rowing');
    await find('Edit Community');
    await goBack();
    await find(/^Open menu/);
  },
};
