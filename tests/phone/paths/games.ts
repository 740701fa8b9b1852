import { closeSheet, find, findText, goBack, isGone, openLink, site, tap } from '../phone';

export const paths = {
  async 'a game is followed, its followers and all about it are read, and a post is opened'() {
    site.site.world.gameFollows.remove(1, 501);
    await openLink('/games/lampwick-point/501');
    await tap('Follow Lampwick Point');
    await find('Following, unfollow Lampwick Point');
    await tap(/Followers$/);
    await find(/@demo$/);
    await goBack();
    await tap('About');
    await findText('String Engine');
    await closeSheet();
    await tap(/New pictures from Lampwick Point/);
    await find("Mo Tarrant's profile");
    await goBack();
    await goBack();
    await find(/^Open menu/);
  },

  async 'a mature game asks first'() {
    await openLink('/games/boo-and-borrow/513');
    await tap('Proceed to Game');
    await find('Follow Boo & Borrow');
    await isGone('Proceed to Game');
    await goBack();
    await find(/^Open menu/);
  },
};
