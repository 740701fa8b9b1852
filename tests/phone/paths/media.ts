import type { FeedController } from '@/services/feeds/FeedController';
import { find, flickUp, isGone, openPage, tap, until } from '../phone';

const turn = (width: number, height: number) =>
  openPage(() => require('@/ui/layout/screenSize').setScreenSize({ width, height }));
const turnAcross = () => turn(844, 390);
const turnUpright = () => turn(390, 844);

/** The post in focus of the home feed, whose code is the one that the app runs. */
function postInFocus() {
  const feeds = require('@/services/feeds/FeedController') as {
    FeedController: typeof FeedController;
  };
  const [home] = feeds.FeedController.live;
  return home?.activeItem.peek()?.post.peek()?.peek();
}

export const paths = {
  async 'a video fills a phone that is turned, once for each turn'() {
    await find(/'s profile$/);
    while (postInFocus()?.videos.peek().length === 0) {
      const before = postInFocus()?.id;
      await flickUp();
      await until('the next post', () => postInFocus()?.id !== before);
    }
    await turnAcross();
    await find('Close');
    await turnUpright();
    await isGone('Close');
    await turnAcross();
    await tap('Close');
    await isGone('Close');
    await turnUpright();
  },
};
