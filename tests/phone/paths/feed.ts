import { plainText } from '../../../demo-site/world/documents';
import {
  choose,
  find,
  flickUp,
  followerOver,
  goBack,
  names,
  openLink,
  site,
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
    const posts = [...site.site.world.posts.values()];
    const post = posts.find(({ lead, media, videos }) => lead && !media.length && !videos.length);
    await openLink(`/p/${post?.hash}`);
    const text = plainText(post?.lead ?? null).split('\n')[0] ?? '';
    expect(await followerOver(text, 'up')).toBe('text');
    expect(await followerOver(text, 'down')).toBe('pages');
    await goBack();
    await find(/^Open menu/);
  },
};
