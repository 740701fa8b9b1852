import {
  find,
  findText,
  goBack,
  isGone,
  openLink,
  openNewWindow,
  swipeBack,
  system,
  tap,
  watchClosing,
} from '../phone';

export const paths = {
  async 'Back closes a page, the menu and a sheet, one after the other'() {
    await tap(/^Open menu/);
    await tap('Settings');
    await find('Back');
    await (system === 'ios' ? swipeBack() : goBack());
    await find('Your menu');
    await isGone('More options');
    await goBack();
    await isGone('Your menu');

    await tap('More options');
    await find('Cancel');
    await goBack();
    await isGone('Cancel');
  },

  async 'a link from outside opens its page over the feed'() {
    await openLink('/@sable');
    await findText('@sable');
    await goBack();
    await find(/^Open menu/);
  },

  // iOS has no such button, nor windows that come and go.
  ...(system === 'android' && {
    async 'a link opens its page in a new window'() {
      await openNewWindow('/@sable');
      await findText('@sable');
      await goBack();
      await find(/^Open menu/);
    },

    async 'Back closes the app only when it is pressed again'() {
      const closing = watchClosing();
      await goBack();
      await findText('Press back again to close app');
      expect(closing).not.toHaveBeenCalled();
      await goBack();
      expect(closing).toHaveBeenCalled();
    },
  }),
};
