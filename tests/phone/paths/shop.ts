import { find, goBack, isGone, pay, tap, tapTwice } from '../phone';
import { takeBack } from '../putBack';

export const paths = {
  async 'a member buys a background, and finds it owned'() {
    takeBack('demo', 'Background/822');
    await tap(/^Open menu/);
    await tap('Backpack');
    await tap('Open Shop');
    await tapTwice(/^Background, Forest Floor, /, 'Buy for 275 Coins');
    await pay('Buy for 275 Coins');
    await tap('Close');
    await isGone('Close');
    await find(/^Background, Forest Floor, owned, 275 Coins/);
    await goBack();
    await goBack();
    await goBack();
  },
};
