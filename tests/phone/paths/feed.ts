import { choose, find, flickUp, names, until } from '../phone';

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
};
