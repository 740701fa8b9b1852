import { readdirSync } from 'node:fs';
import { plainText } from '../../demo-site/world/documents';
import { camera, items, room } from './device/gallery';
import { answers } from './device/rights';
import {
  allowInSettings,
  fillPhone,
  find,
  findText,
  isGone,
  loseApp,
  names,
  quitApp,
  removeApp,
  signIn,
  signOut,
  site,
  startApp,
  system,
  tap,
  until,
  write,
} from './phone';

const paths = readdirSync(`${__dirname}/paths`).flatMap((file) =>
  Object.entries<() => Promise<void>>(require(`./paths/${file}`).paths),
);

/** From the first start to the day when the app is removed, all paths between, `times` in a row. */
export function walkThroughApp({
  hasFirebase,
  times,
}: {
  hasFirebase: boolean;
  times: 1 | 2;
}): void {
  async function beginAnew() {
    site.site.reset();
    await removeApp();
    await startApp({ hasFirebase });
    await signIn();
  }

  test('the app opens, and a member signs in', async () => {
    await beginAnew();
    // Nobody is asked how they like an app that they have only just installed.
    let askedFrom = 0;
    const { feedbackReminderPref } = require('@/services/feedback/FeedbackService');
    void feedbackReminderPref.get().then((time: number) => {
      askedFrom = time;
    });
    await until('half a day of peace', () => askedFrom > Date.now() + 11 * 3_600_000);
  });

  describe.each(['', 'again: '].slice(0, times))('%s', (again) => {
    test.each(paths)(`${again}%s`, async (_name, walk) => {
      try {
        await walk();
      } catch (error) {
        // The next one begins on the home feed, wherever this one has stopped.
        await beginAnew();
        throw error;
      }
    });
  });

  test('unsent texts are offered at the next start after the system ended the app', async () => {
    await tap('Post');
    await find('Add Image');
    await write('Hold that thought');
    await loseApp();
    await startApp({ hasFirebase });
    await findText(/"Hold that thought"/);
    await tap('Keep writing');
    await tap('Publish');
    await findText('Your post was published.');
    await find(/^Open menu/);
  });

  test('a comment that was on its way when the system ended the app is written once', async () => {
    const { world } = site.site;
    const text = 'Off it goes';
    const written = () =>
      [...world.comments.values()].filter(({ content }) => plainText(content) === text);
    await tap(/^Comments/);
    await tap('Leave a comment');
    await write(text);
    site.site.faults = [{ match: '/comments/save', losesAnswer: true, delayMs: 500, times: 1 }];
    await tap('Post');
    await until('the comment', () => written().length === 1);
    await loseApp();
    await startApp({ hasFirebase });
    await tap('Keep writing');
    await findText('Write Comment');
    await tap('Post');
    await isGone('Back');
    await find(/^Open menu/);
    expect(written()).toHaveLength(1);
    for (const comment of written()) world.removeComment(comment);
  });

  if (system === 'android') {
    test('a photo that was taken when the system had ended the app is offered with the text', async () => {
      await tap('Post');
      await write('The view from here');
      await tap('Add Image');
      camera.endsApp = true;
      await tap('Take a photo');
      await until('the camera', () => camera.isOpen);
      camera.endsApp = false;
      await startApp({ hasFirebase });
      await findText(/"The view from here"[\s\S]*Your photo was saved, too/);
      await tap('Keep writing');
      // As long as the phone can't keep it, it is offered again, also to who refuses the gallery.
      room.isFull = true;
      answers.photos = 'none';
      await allowInSettings({ photos: 'none' });
      await tap('Add Image');
      await find('1 Confirm');
      await tap('Close');
      room.isFull = false;
      answers.photos = 'all';
      await tap('Add Image');
      await tap('1 Confirm');
      expect(items[0]).toMatchObject({ album: 'Quorvel' });
      await find('Picture 1');
      await isGone('Upload');
      await tap('Publish');
      await findText('Your post was published.');
      expect([...site.site.world.posts.values()].at(-1)?.media).toHaveLength(1);
      await find(/^Open menu/);
    });
  }

  test('the app opens with a link while signed in, and a member signs out', async () => {
    site.site.faults = [{ match: '/mobile/feature', delayMs: 1000, times: 1 }];
    await quitApp();
    site.site.requests.length = 0;
    await startApp({ hasFirebase, link: `http://127.0.0.1:${site.port}/@sable` });
    await until('a request for the feed', () =>
      site.site.requests.some(({ path }) => path.includes('/posts/for-you')),
    );
    expect(names('Loading')).toHaveLength(1);
    await find('@sable, copy username');
    await until('the live connection', () => site.connections.size === 1);
    await signOut();
    await until('the end of the connection', () => site.connections.size === 0);
  });

  test('somebody whom Google knows comes in without a password', async () => {
    await tap('Continue with Google');
    await tap('Skip');
    await find(/^Open menu/);
  });

  test('an app installed again knows nobody, and a full phone keeps nobody out', async () => {
    await removeApp();
    fillPhone();
    const said = jest.spyOn(console, 'error').mockImplementation(() => {});
    // As the tools that build it open it.
    await startApp({ hasFirebase, link: 'quorvel://?__expo_url=http%3A%2F%2F127.0.0.1%3A8081' });
    await signIn();
    // The list of the pictures that it has fetched is all that it misses.
    for (const [text] of said.mock.calls) expect(text).toMatch(/^\[PictureCacheService\]/);
    await removeApp();
  });
}
