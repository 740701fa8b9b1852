import { find, findText, goBack, isGone, openLink, tap } from '../phone';

export const paths = {
  async 'a link opens a channel; its community is joined, left and read about'() {
    await openLink('/c/frogs/more_frogs');
    await find('More frogs');
    await find(/^(Join|Leave) FROGS$/);
    await tap(/^(Join|Leave) FROGS$/);
    await tap('Frontpage');
    await tap('About');
    await findText('Moderators');
    await goBack();
    await goBack();
    await isGone('More frogs');
  },
};
