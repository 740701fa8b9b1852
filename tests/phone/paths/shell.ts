import { browser } from '../device/links';
import {
  drawZ,
  find,
  findText,
  goBack,
  hear,
  isGone,
  isLedTo,
  openLink,
  openNewWindow,
  openPage,
  swipeBack,
  system,
  tap,
  until,
  watchClosing,
} from '../phone';

export const paths = {
  async 'Back closes a page, the menu and a sheet, one after the other'() {
    await tap(/^Open menu/);
    await tap('Settings');
    await find('Back');
    await (system === 'ios' ? swipeBack() : goBack());
    await find(/^Quests/);
    await isGone('More options');
    await goBack();
    await isGone(/^Quests/);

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

  ...(system === 'ios' && {
    async 'a link and a notification close the page of the site that is open in front of the app'() {
      const comeBy = async (open: () => Promise<void>) => {
        await tap(/^Open menu/);
        await tap('Settings');
        await tap('Terms of Use');
        await until('the browser', () => browser.isOpen);
        await open();
        await findText('@sable');
        expect(browser.isOpen).toBe(false);
        for (let pages = 3; pages > 0; pages--) await goBack();
        await find(/^Open menu/);
      };
      await comeBy(() => openLink('/@sable'));
      const push = { type: 'customLink', url: `${process.env.EXPO_PUBLIC_SITE_URL}/@sable` };
      await comeBy(() => openPage(() => require('@/shell/push/openPush').openPush(push, true)));
    },

    async 'who hears the app begins with the title of a page, and leaves it with a Z'() {
      await tap(/^Open menu/);
      await tap('Settings');
      await isLedTo('Settings');
      await drawZ();
      await find(/^Quests/);
      await isGone('Back');
      await drawZ();
      await isGone(/^Quests/);

      await tap('More options');
      await find('Cancel');
      await drawZ();
      await isGone('Cancel');
    },
  }),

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
      await hear('Press back again to close app');
      expect(closing).not.toHaveBeenCalled();
      await goBack();
      expect(closing).toHaveBeenCalled();
    },
  }),
};
