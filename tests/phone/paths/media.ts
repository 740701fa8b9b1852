import { holdPhone } from '../device/screen';
import {
  find,
  goBack,
  isGone,
  isStatusBarHidden,
  openLink,
  openPage,
  site,
  spread,
  system,
  tap,
  until,
} from '../phone';

function videoPost() {
  const post = [...site.site.world.posts.values()].find(({ videos }) => videos.length > 0);
  if (!post) throw new Error('Nobody posted a video.');
  return post;
}

function picturePost() {
  const post = [...site.site.world.posts.values()].find(({ media }) => media.length > 0);
  if (!post) throw new Error('Nobody posted a picture.');
  return post;
}

async function rest(): Promise<void> {
  const start = Date.now();
  await until('the page to rest', () => Date.now() - start > 1000);
}

export const paths = {
  async 'a video fills the screen each time the phone is turned, until it is held upright again'() {
    await openLink(`/p/${videoPost().hash}`);
    await find('Play or pause');
    // Only a video in front of all others follows the phone, which nothing tells by its name.
    await rest();
    await openPage(() => holdPhone('upright'));
    for (const _turn of [1, 2]) {
      await openPage(() => holdPhone('across'));
      await find('Show or hide the controls');
      await rest();
      await find('Show or hide the controls');
      if (system === 'ios') expect(isStatusBarHidden()).toBe(true);
      await openPage(() => holdPhone('upright'));
      await isGone('Show or hide the controls');
      if (system === 'ios') expect(isStatusBarHidden()).toBe(false);
    }
    await goBack();
    await find(/^Open menu/);
  },

  async 'a picture of a post is pinched open, and Back brings it to its place'() {
    await openLink(`/p/${picturePost().hash}`);
    await spread('Picture 1');
    await find('Picture');
    await (system === 'android' ? goBack() : tap('Close'));
    await isGone('Picture');
    await find('Picture 1');
    await goBack();
    await find(/^Open menu/);
  },
};
