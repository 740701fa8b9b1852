import { leaveApp } from '../device/rights';
import { holdPhone } from '../device/screen';
import { breakVideos, playingVideos, pressPlay } from '../device/video';
import {
  allowInSettings,
  comeToApp,
  find,
  goBack,
  isGone,
  isStatusBarHidden,
  openLink,
  openPage,
  settleAfter,
  site,
  spread,
  system,
  tap,
  tapSpoken,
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

async function openVideo(): Promise<void> {
  await openLink(`/p/${videoPost().hash}`);
  await find('Play or pause');
  // Only a video in front of all others plays and follows the phone, which nothing tells by its name.
  await rest();
}

export const paths = {
  async 'a video fills the screen each time the phone is turned, until it is held upright again'() {
    await openVideo();
    await openPage(() => holdPhone('upright'));
    for (const _turn of [1, 2]) {
      await openPage(() => holdPhone('across'));
      await find('Show or hide the controls');
      await rest();
      await find('Show or hide the controls');
      if (system === 'ios') expect(isStatusBarHidden()).toBe(true);
      expect(playingVideos()).toBe(1);
      await openPage(() => holdPhone('upright'));
      await isGone('Show or hide the controls');
      if (system === 'ios') expect(isStatusBarHidden()).toBe(false);
    }
    await goBack();
    await find(/^Open menu/);
  },

  async 'headphones go on with the video that somebody watches, and start no other'() {
    await openVideo();
    expect(playingVideos()).toBe(1);
    await tapSpoken('Play or pause');
    expect(playingVideos()).toBe(0);
    await settleAfter(pressPlay);
    expect(playingVideos()).toBe(1);
    await tapSpoken('Play or pause');
    expect(playingVideos()).toBe(0);
    await openLink('/games/lampwick-point/501');
    await find('About');
    await rest();
    await settleAfter(pressPlay);
    expect(playingVideos()).toBe(0);
    await goBack();
    await rest();
    await tapSpoken('Play or pause');
    await settleAfter(leaveApp);
    await until('the video to stop', () => playingVideos() === 0);
    await settleAfter(pressPlay);
    expect(playingVideos()).toBe(0);
    await comeToApp();
    await until('the video to go on', () => playingVideos() === 1);
    await goBack();
    await find(/^Open menu/);
  },

  async 'a video that broke off plays again with a tap, also once one has left the app'() {
    await openVideo();
    await settleAfter(breakVideos);
    await find('Play the video again');
    await allowInSettings({});
    await rest();
    await tap('Play the video again');
    await until('the video to play', () => playingVideos() === 1);
    await isGone('Play the video again');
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
