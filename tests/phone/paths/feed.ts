import { plainText } from '../../../demo-site/world/documents';
import {
  choose,
  find,
  flickUp,
  goBack,
  names,
  openLink,
  site,
  system,
  turnsOverText,
  until,
} from '../phone';

export const paths = {
  async 'a flick shows the next post'() {
    await find(/'s profile$/);
    const [author] = names(/'s profile$/);
    await flickUp(/'s profile$/);
    await until('another author', () => names(/'s profile$/)[0] !== author);
  },

  async 'who hears the feed turns to the next post and back'() {
    const [post] = names(/^Post by/);
    await choose(/^Post by/, 'Next post');
    await until('another post', () => names(/^Post by/)[0] !== post);
    await choose(/^Post by/, 'Previous post');
    await until('the first post', () => names(/^Post by/)[0] === post);
  },

  async 'a long text scrolls without turning the page, but where it ends'() {
    if (system === 'ios') return;
    const posts = [...site.site.world.posts.values()];
    const post = posts.find(({ lead, media, videos }) => lead && !media.length && !videos.length);
    await openLink(`/p/${post?.hash}`);
    const text = plainText(post?.lead ?? null).split('\n')[0] ?? '';
    expect(await turnsOverText(text, 'up')).toBe(false);
    expect(await turnsOverText(text, 'down')).toBe(true);
    await goBack();
    await find(/^Open menu/);
  },
};
